import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { RootClusterUri } from '#common/uri/routing';
import type { AuthProvider } from '#gen/varnek/lib/orvane/v1/auth_settings';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { useAsync } from '#shared/hooks/useAsync';
import { type Attempt, makeEmptyAttempt } from '#shared/libs/attempt';
import { CanceledError } from '#shared/libs/newestRun';
import { useAppContext } from '../hooks/useAppContext';
import { loginLocal, loginSso, type SsoPrompt } from '../services/login/logIn';
import { loginPasswordless, type PasswordlessPromptInfo } from '../services/login/loginPasswordless';

export interface ClusterLoginState {
  /** The newest login, whichever way it goes. */
  loginAttempt: Attempt<void>;
  clearLoginAttempt(): void;
  ssoPrompt: SsoPrompt;
  passwordlessLoginState?: PasswordlessLoginState;
  onLoginWithLocal(username: string, password: string): void;
  onLoginWithSso(provider: AuthProvider): void;
  onLoginWithPasswordless(): void;
  /** Ends the running login and leaves the dialog open. */
  onAbort(): void;
}

export interface PasswordlessLoginState {
  /** Tells two questions of the same kind apart. */
  step: number;
  prompt: PasswordlessPromptInfo;
}

/**
 * Runs one login at a time. A login that is under way when the dialog goes ends with it. Whoever logs in elsewhere
 * meanwhile, such as in a terminal, has answered the question, too.
 */
export function useClusterLogin(clusterUri: RootClusterUri, onSuccess: () => void): ClusterLoginState {
  const context = useAppContext();
  const [loginAttempt, runAttempt, setLoginAttempt] = useAsync(run);
  const [ssoPrompt, setSsoPrompt] = useState<SsoPrompt>('no-prompt');
  const [passwordlessLoginState, setPasswordlessLoginState] = useState<PasswordlessLoginState>();

  const { clustersService } = context;
  const noteSession = useEffectEvent((end: bigint | undefined) => {
    if (end !== undefined && loginAttempt.status !== 'processing') onSuccess();
  });
  useEffect(() => {
    const getEnd = () => getSessionEnd(clustersService.findCluster(clusterUri));
    return clustersService.subscribeWithSelector(getEnd, () => noteSession(getEnd()));
  }, [clustersService, clusterUri]);

  const canceller = useRef<AbortController>(undefined);
  useEffect(() => () => canceller.current?.abort(), []);

  async function logIn(login: (signal: AbortSignal) => Promise<void>): Promise<void> {
    const controller = new AbortController();
    canceller.current = controller;
    const [, error] = await runAttempt(() => login(controller.signal));
    if (error instanceof CanceledError) return;
    setPasswordlessLoginState(undefined);
    setSsoPrompt('no-prompt');
    if (!error) onSuccess();
  }

  const onPromptCallback = (prompt: PasswordlessPromptInfo) =>
    setPasswordlessLoginState((last) => ({ step: (last?.step ?? 0) + 1, prompt }));

  return {
    loginAttempt,
    clearLoginAttempt: () => setLoginAttempt(makeEmptyAttempt()),
    ssoPrompt,
    passwordlessLoginState,
    onLoginWithLocal: (username, password) =>
      void logIn((signal) => loginLocal(context, { clusterUri, username, password }, signal)),
    onLoginWithSso({ name: providerName, type: providerType }) {
      setSsoPrompt('follow-browser-steps');
      const provider = { clusterUri, providerName, providerType };
      void logIn((signal) => loginSso(context, provider, signal, setSsoPrompt));
    },
    onLoginWithPasswordless: () =>
      void logIn((signal) => loginPasswordless(context, { clusterUri, onPromptCallback }, signal)),
    onAbort: () => canceller.current?.abort(),
  };
}

/** In seconds; nothing without a valid session. Each new login has an end of its own. */
function getSessionEnd(cluster: Cluster | undefined): bigint | undefined {
  return cluster?.connected ? cluster.loggedInUser?.validUntil?.seconds : undefined;
}

function run(operation: () => Promise<void>): Promise<void> {
  return operation();
}
