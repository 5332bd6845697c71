import { useEffect, useRef } from 'react';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { Card } from '#design/Card';
import { Input } from '#design/Input';
import { LabelInput } from '#design/LabelInput';
import { Stack } from '#design/Stack';
import { type StepComponentProps, StepSlider } from '#design/StepSlider';
import { H3 } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Step slider',
  group: 'Cards and labels',
  Component: () => (
    <Example title="A flow of steps" note="The height follows the step that comes in." bg="levels.sunken">
      <Card id="login-steps" width={320}>
        <StepSlider
          flows={{ login: [ChooseMethod, EnterPassword] }}
          currFlow="login"
          cluster="north.example"
        />
      </Card>
    </Example>
  ),
};

interface LoginProps {
  cluster: string;
}

function ChooseMethod({ refCallback, next, cluster }: StepComponentProps & LoginProps) {
  return (
    <Stack ref={refCallback} gap={4} p={4}>
      <H3>Log in to {cluster}</H3>
      <ButtonPrimary onClick={next}>With a password</ButtonPrimary>
    </Stack>
  );
}

function EnterPassword({ refCallback, prev, hasTransitionEnded, cluster }: StepComponentProps & LoginProps) {
  const user = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (hasTransitionEnded) user.current?.focus();
  }, [hasTransitionEnded]);

  return (
    <Stack ref={refCallback} gap={4} p={4} alignItems="stretch">
      <H3>Your account on {cluster}</H3>
      <LabelInput>
        User name
        <Input ref={user} mt={1} />
      </LabelInput>
      <LabelInput>
        Password
        <Input type="password" mt={1} />
      </LabelInput>
      <ButtonSecondary onClick={prev}>Back</ButtonSecondary>
    </Stack>
  );
}
