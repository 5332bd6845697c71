import { type ButtonProps, ButtonSecondary } from '#design/Button';
import type { SsoProviderType } from './guessProviderType';
import { SSOIcon } from './SSOIcon';

interface ButtonSsoProps extends Omit<ButtonProps, 'children'> {
  title: string;
  ssoType?: SsoProviderType;
}

/** Logs in with a single-sign-on provider. */
export function ButtonSso({ title, ssoType = 'unknown', ...rest }: ButtonSsoProps) {
  return (
    <ButtonSecondary size="extra-large" block gap={3} {...rest}>
      <SSOIcon type={ssoType} />
      {title}
    </ButtonSecondary>
  );
}
