import { assertUnreachable } from '#common/error';
import type { LoginRequest } from '#gen/varnek/lib/orvane/v1/login_requests';
import {
  type LoginPasswordlessRequest,
  LoginPasswordlessResponse,
  PasswordlessPrompt,
} from '#gen/varnek/lib/orvane/v1/passwordless_login';
import { checkPassword, LoginError, logIn } from '../profiles/login';
import type { ProfileStore } from '../profiles/profileStore';
import type { RootCluster, User } from '../world/model';
import { demoPin } from '../world/world';
import type { Callbacks } from './callbacks';
import type { Conversation } from './calls';
import { findRootOf } from './openCluster';
import { RpcFailure } from './rpcFailure';
import { confirmSecondFactor } from './secondFactor';
import type { SignOns } from './signOns';
import type { Touches } from './touches';

const pinAttempts = 3;

/** What a login may have to wait for. */
export type LoginSteps = { callbacks: Callbacks; signOns: SignOns; touches: Touches };

export async function login(
  profiles: ProfileStore,
  steps: LoginSteps,
  request: LoginRequest,
  signal: AbortSignal,
): Promise<void> {
  const cluster = findRootOf(request.clusterUri);
  const user = await refuseCleanly(() => authenticate(cluster, steps, request, signal));
  await logIn(profiles, cluster, user);
}

async function authenticate(
  cluster: RootCluster,
  steps: LoginSteps,
  { params }: LoginRequest,
  signal: AbortSignal,
): Promise<User> {
  switch (params.oneofKind) {
    case 'local': {
      const user = checkPassword(cluster, params.local.user, params.local.password);
      await confirmSecondFactor(steps, cluster, user, signal);
      return user;
    }
    case 'sso': {
      const { providerName } = params.sso;
      const provider = cluster.login.providers.find(({ name }) => name === providerName);
      if (!provider) throw new LoginError(`${cluster.name} has no sign-on provider "${providerName}".`);
      return await steps.signOns.wait(cluster, provider, signal);
    }
    case undefined:
      throw new RpcFailure('INVALID_ARGUMENT', 'The login names neither a password nor a sign-on provider.');
    default:
      return assertUnreachable(params);
  }
}

/** Leads through a login with the security key: touch it, enter its PIN, touch it again, choose a user. */
export async function loginPasswordless(
  profiles: ProfileStore,
  touches: Touches,
  { requests, send, signal }: Conversation<LoginPasswordlessRequest, LoginPasswordlessResponse>,
): Promise<void> {
  const prompt = (prompt: PasswordlessPrompt, usernames: string[] = []) =>
    send(
      LoginPasswordlessResponse.create({ prompt, credentials: usernames.map((username) => ({ username })) }),
    );
  const nextAnswer = async () => (await requests.next()).value?.request;

  const start = await nextAnswer();
  if (start?.oneofKind !== 'init') throw new RpcFailure('INVALID_ARGUMENT', 'The login names no cluster.');
  const cluster = findRootOf(start.init.clusterUri);

  prompt(PasswordlessPrompt.TAP);
  await touches.wait(signal);

  let attemptsLeft = pinAttempts;
  do {
    if (attemptsLeft-- === 0) throw new RpcFailure('PERMISSION_DENIED', 'The PIN was wrong too many times.');
    prompt(PasswordlessPrompt.PIN);
  } while (!isPin(await nextAnswer()));

  prompt(PasswordlessPrompt.TAP);
  await touches.wait(signal);

  const users = cluster.users.filter((user) => user.account === 'local');
  prompt(
    PasswordlessPrompt.CREDENTIAL,
    users.map((user) => user.name),
  );
  const choice = await nextAnswer();
  const user = choice?.oneofKind === 'credential' ? users[Number(choice.credential.index)] : undefined;
  if (!user) throw new RpcFailure('INVALID_ARGUMENT', 'No user of the security key was chosen.');
  await logIn(profiles, cluster, user);
}

function isPin(answer: LoginPasswordlessRequest['request'] | undefined): boolean {
  if (answer?.oneofKind !== 'pin') throw new RpcFailure('INVALID_ARGUMENT', 'The login waits for a PIN.');
  return answer.pin.pin === demoPin;
}

async function refuseCleanly<T>(authenticate: () => Promise<T>): Promise<T> {
  try {
    return await authenticate();
  } catch (error) {
    if (error instanceof LoginError) throw new RpcFailure('PERMISSION_DENIED', error.message);
    throw error;
  }
}
