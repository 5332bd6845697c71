import { Danger } from '#design/Alert';
import { displayDateTime } from '#design/datetime';
import { Timestamp } from '#gen/google/protobuf/timestamp';
import { CheckAttemptStatus, type Report } from '#gen/varnek/lib/dore/diag/v1/report';
import { FewLines } from '#shared/components/FewLines';
import { pluralize } from '#shared/libs/pluralize';
import { UNKNOWN_TIME } from './findings';
import { Finding } from './reportParts';

/** When the report was made, and what the network looked like then. */
export function NetworkStack({ report: { createdAt, networkStackAttempt } }: { report: Report }) {
  const time = `Created at: ${createdAt ? displayDateTime(Timestamp.toDate(createdAt)) : UNKNOWN_TIME}`;
  if (networkStackAttempt?.status === CheckAttemptStatus.ERROR) {
    return (
      <>
        <Finding>{time}</Finding>
        <Danger mb={0} details={networkStackAttempt.error}>
          Network details could not be determined
        </Danger>
      </>
    );
  }
  const networkStack = networkStackAttempt?.networkStack;
  if (networkStackAttempt?.status !== CheckAttemptStatus.OK || !networkStack) return null;

  const { interfaceName, ipv4CidrRanges, ipv6Prefix, dnsZones } = networkStack;
  return (
    <Finding>
      {time}
      <br />
      Network interface: <code>{interfaceName}</code>
      <br />
      IPv4 CIDR {pluralize(ipv4CidrRanges.length, 'range')}: <code>{ipv4CidrRanges.join(', ')}</code>
      <br />
      {ipv6Prefix ? (
        <>
          IPv6 prefix: <code>{ipv6Prefix}</code>
        </>
      ) : (
        'IPv6: Disabled on this host'
      )}
      <br />
      DNS {pluralize(dnsZones.length, 'zone')}: <FewLines as="code">{dnsZones.join(', ')}</FewLines>
    </Finding>
  );
}
