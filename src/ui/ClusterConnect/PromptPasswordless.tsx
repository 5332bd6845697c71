import { Box } from '#design/Box';
import { ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { SecurityKey } from '../frames/dialog/SecurityKey';
import { Waiting } from '../frames/dialog/Waiting';
import { PromptCredential } from './PromptCredential';
import { PromptPin } from './PromptPin';
import type { PasswordlessLoginState } from './useClusterLogin';

interface PromptPasswordlessProps extends PasswordlessLoginState {
  onCancel(): void;
}

/** What the user has to do next in a login with a security key. */
export function PromptPasswordless({ step, ...prompt }: PromptPasswordlessProps) {
  return (
    <Box px={5} minHeight={40} key={step}>
      <Prompt {...prompt} />
    </Box>
  );
}

function Prompt({ prompt, onCancel }: Omit<PromptPasswordlessProps, 'step'>) {
  switch (prompt.type) {
    case 'pin':
      return <PromptPin onSubmit={prompt.onUserResponse} onCancel={onCancel} />;
    case 'credential':
      return (
        <PromptCredential
          usernames={prompt.data.credentials.map(({ username }) => username)}
          onChoose={prompt.onUserResponse}
          onCancel={onCancel}
        />
      );
    case 'tap':
      return <PromptTouch onCancel={onCancel}>Insert your security key and tap it</PromptTouch>;
    case 'retap':
      return (
        <PromptTouch onCancel={onCancel}>Tap your security key again to complete the request</PromptTouch>
      );
  }
}

function PromptTouch({ children, onCancel }: { children: string; onCancel(): void }) {
  return (
    <Stack gap={4} alignItems="stretch">
      <SecurityKey />
      <Waiting>{children}</Waiting>
      <Flex>
        <ButtonSecondary onClick={onCancel}>Cancel</ButtonSecondary>
      </Flex>
    </Stack>
  );
}
