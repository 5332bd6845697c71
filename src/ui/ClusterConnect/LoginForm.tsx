import { Danger } from '#design/Alert';
import { Box } from '#design/Box';
import { StepSlider } from '#design/StepSlider';
import { scrollIntoView } from '#shared/libs/scrollIntoView';
import { WidgetView } from '../AppUpdater/WidgetView/WidgetView';
import { CompatibilityWarning } from './CompatibilityWarning';
import { FormSso } from './FormSso';
import type { LoginFormProps } from './loginFormProps';
import { Primary, Secondary } from './loginSteps';
import { PromptPasswordless } from './PromptPasswordless';
import { PromptSsoStatus } from './PromptSsoStatus';

const flows = { login: [Primary, Secondary] };

/** The ways to log in that the cluster offers or, during a login, what the user has to do. */
export function LoginForm(props: LoginFormProps) {
  const { authSettings, loginAttempt, passwordlessLoginState, ssoPrompt, onAbort, onGoToUpdates } = props;
  if (passwordlessLoginState) return <PromptPasswordless {...passwordlessLoginState} onCancel={onAbort} />;
  if (ssoPrompt !== 'no-prompt') {
    return (
      <Box px={5}>
        <PromptSsoStatus ssoPrompt={ssoPrompt} onCancel={onAbort} />
      </Box>
    );
  }

  const canLogIn = authSettings.localAuthEnabled || authSettings.authProviders.length > 0;
  return (
    <>
      <Box px={5}>
        {!canLogIn && (
          <Danger details="The ability to login has not been enabled. Please contact your system administrator for more information.">
            Login has not been enabled
          </Danger>
        )}
        {canLogIn && loginAttempt.status === 'error' && (
          <Danger ref={scrollIntoView} details={loginAttempt.statusText}>
            Could not log in
          </Danger>
        )}
        <CompatibilityWarning {...props} />
        <WidgetView
          updateEvent={props.appUpdateEvent}
          platform={props.platform}
          onDownload={() => void props.downloadAppUpdate()}
          onInstall={() => void props.quitAndInstallAppUpdate()}
          onMore={onGoToUpdates}
        />
        {canLogIn && !authSettings.localAuthEnabled && <FormSso {...props} shouldFocus={false} />}
      </Box>
      {authSettings.localAuthEnabled && <StepSlider flows={flows} currFlow="login" {...props} />}
    </>
  );
}
