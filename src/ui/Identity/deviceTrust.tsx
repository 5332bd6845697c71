import { Flex } from '#design/Flex';
import { ShieldCheck, ShieldWarning } from '#design/Icon';
import { Link } from '#design/Link';
import { P3 } from '#design/Text';
import { TrustedDeviceRequirement } from '#gen/types/trusted_device_requirement';
import type { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import { DEVICE_ENROLLMENT_DOCUMENTATION_URL } from '../documentation';

export type DeviceTrustStatus = 'none' | 'enrolled' | 'requires-enrollment';

export function calculateDeviceTrustStatus(user: LoggedInUser | undefined): DeviceTrustStatus {
  if (!user) return 'none';
  if (user.isDeviceTrusted) return 'enrolled';
  const isRequired = user.trustedDeviceRequirement === TrustedDeviceRequirement.REQUIRED;
  return isRequired ? 'requires-enrollment' : 'none';
}

export function DeviceTrustMessage({ status }: { status: DeviceTrustStatus }) {
  switch (status) {
    case 'none':
      return null;
    case 'enrolled':
      return (
        <Flex gap={2} alignItems="center">
          <ShieldCheck size="small" color="success.main" />
          <P3 m={0}>Access secured with Device Trust.</P3>
        </Flex>
      );
    case 'requires-enrollment':
      return (
        <Flex gap={2} alignItems="flex-start">
          <ShieldWarning size="small" color="warning.main" />
          <P3 m={0}>
            Full access requires a trusted device. Learn how to{' '}
            <Link href={DEVICE_ENROLLMENT_DOCUMENTATION_URL}>enroll your device</Link>.
          </P3>
        </Flex>
      );
  }
}
