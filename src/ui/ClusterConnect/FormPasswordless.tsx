import { ButtonBorder } from '#design/Button';
import { ArrowForward, Key } from '#design/Icon';
import { Text } from '#design/Text';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';
import type { LoginMethodProps } from './loginFormProps';

export function FormPasswordless({ loginAttempt, onLoginWithPasswordless, shouldFocus }: LoginMethodProps) {
  const isProcessing = loginAttempt.status === 'processing';
  const button = useRefAutoFocus<HTMLButtonElement>({ shouldFocus: shouldFocus && !isProcessing });
  return (
    <ButtonBorder
      ref={button}
      size="extra-large"
      block
      gap={3}
      height="auto"
      py={2}
      style={{ textAlign: 'left' }}
      disabled={isProcessing}
      onClick={onLoginWithPasswordless}
    >
      <Key />
      <span style={{ flex: 1 }}>
        Passwordless
        <Text typography="body3" color="text.muted">
          Follow the prompts
        </Text>
      </span>
      <ArrowForward />
    </ButtonBorder>
  );
}
