import { Stack } from '#design/Stack';
import { H3 } from '#design/Text';
import { ButtonSso, guessProviderType } from '#shared/components/SingleSignOn';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';
import type { LoginMethodProps } from './loginFormProps';

/** A button for each of the cluster's sign-on providers. */
export function FormSso({ loginAttempt, authSettings, onLoginWithSso, shouldFocus }: LoginMethodProps) {
  const isProcessing = loginAttempt.status === 'processing';
  const firstButton = useRefAutoFocus<HTMLButtonElement>({ shouldFocus: shouldFocus && !isProcessing });
  const { authProviders } = authSettings;
  if (authProviders.length === 0) return <H3>You have no SSO providers configured</H3>;
  return (
    <Stack gap={3} alignItems="stretch">
      {authProviders.map((provider, index) => {
        const title = provider.displayName || `Login with ${provider.name}`;
        return (
          <ButtonSso
            key={`${provider.type}/${provider.name}`}
            ref={index === 0 ? firstButton : undefined}
            title={title}
            ssoType={guessProviderType(title, provider.type)}
            disabled={isProcessing}
            onClick={() => onLoginWithSso(provider)}
          />
        );
      })}
    </Stack>
  );
}
