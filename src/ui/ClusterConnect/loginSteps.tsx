import { Fragment } from 'react';
import { ButtonText } from '#design/Button';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import type { StepComponentProps } from '#design/StepSlider';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { type AuthType, getOtherAuthTypes, getPrimaryAuthType } from '../services/login/authTypes';
import { endText } from '../services/strayInput';
import { FormLocal } from './FormLocal';
import { FormPasswordless } from './FormPasswordless';
import { FormSso } from './FormSso';
import type { LoginFormProps } from './loginFormProps';

const methods = { passwordless: FormPasswordless, sso: FormSso, local: FormLocal };

type StepProps = LoginFormProps & StepComponentProps;

export function Primary(props: StepProps) {
  const { authSettings, next } = props;
  const hasOthers = getOtherAuthTypes(authSettings).length > 0;
  return (
    <LoginStep
      {...props}
      authTypes={[getPrimaryAuthType(authSettings)]}
      move={hasOthers && { text: 'Other sign-in options', onClick: next }}
    />
  );
}

export function Secondary(props: StepProps) {
  const { authSettings, prev } = props;
  return (
    <LoginStep
      {...props}
      authTypes={getOtherAuthTypes(authSettings)}
      move={{ text: 'Back', onClick: prev }}
    />
  );
}

interface LoginStepProps extends StepProps {
  authTypes: AuthType[];
  move: false | { text: string; onClick(): void };
}

function LoginStep({ authTypes, move, ...props }: LoginStepProps) {
  const { refCallback, hasTransitionEnded, loginAttempt, clearLoginAttempt } = props;
  return (
    <Stack
      ref={refCallback}
      px={5}
      gap={3}
      alignItems="stretch"
      // Text that is typed during a slide goes on in the field that gets the focus after it.
      onKeyDown={hasTransitionEnded ? undefined : endText}
    >
      {authTypes.map((type, index) => {
        const Method = methods[type];
        return (
          <Fragment key={type}>
            {index > 0 && <Divider>Or</Divider>}
            <Method {...props} shouldFocus={hasTransitionEnded && index === 0} />
          </Fragment>
        );
      })}
      {move && (
        <Flex justifyContent="center">
          <ButtonText
            disabled={loginAttempt.status === 'processing'}
            onClick={() => {
              clearLoginAttempt();
              move.onClick();
            }}
          >
            {move.text}
          </ButtonText>
        </Flex>
      )}
    </Stack>
  );
}

const Divider = styledWith('div')({
  display: 'flex',
  alignItems: 'center',
  gap: theme.space[3],
  color: theme.colors.text.muted,
  '&::before, &::after': { content: '""', flex: 1, borderTop: `1px solid ${theme.colors.spotBackground[1]}` },
});
