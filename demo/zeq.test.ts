import { EventEmitter, once } from 'node:events';
import { mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import {
  Server,
  ServerCredentials,
  type sendUnaryData,
  status,
  type UntypedServiceImplementation,
} from '@grpc/grpc-js';
import { spawn as spawnTerminal } from '@lydell/node-pty';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { HeadlessAuthenticationState } from '#gen/varnek/lib/orvane/v1/headless_authentication';
import { PasswordlessPrompt } from '#gen/varnek/lib/orvane/v1/passwordless_login';
import { ListUnifiedResourcesRequest } from '#gen/varnek/lib/orvane/v1/resource_requests';
import type { TerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type {
  PromptMFAResponse,
  SendPendingHeadlessAuthenticationRequest,
} from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import {
  type IZeqdEventsService,
  zeqdEventsServiceDefinition,
} from '#gen/varnek/lib/orvane/v1/zeqd_events_service.grpc-server';
import { type KeyPair, makeCert } from '#src/services/grpcCredentials/certificate';
import { createClientCredentials, createServerCredentials } from '#src/services/grpcCredentials/credentials';
import { makeOneTimeCode } from './profiles/oneTimeCode';
import { connect, TestHome, zeqPath } from './testing/zeq';
import { ZeqControl } from './testing/zeqControl';
import { demoCodeSecret } from './world/world';

const halden = '/clusters/access.halden.example';
const northlight = '/clusters/varnek.northlight.example';

let home: TestHome;
let control: ZeqControl;
beforeEach(async () => {
  home = await TestHome.create();
  control = new ZeqControl(home);
});
afterEach(() => home.remove());

/** Plays the window: takes the daemon's questions with the given handlers. */
async function answerCallbacks(client: TerminalServiceClient, handlers: UntypedServiceImplementation) {
  const application = new Server();
  application.addService(zeqdEventsServiceDefinition, handlers);
  const address = `unix://${path.join(home.directory, 'zeqde.sock')}`;
  await promisify(application.bindAsync.bind(application))(address, ServerCredentials.createInsecure());
  await client.updateZeqdEventsServerAddress({ address });
  return application;
}

async function listProfiles(client: TerminalServiceClient) {
  const { clusters } = await client.listRootClusters({}).response;
  return clusters.map(({ uri, connected, loggedInUser }) => [uri, connected, loggedInUser?.name]);
}

test('the daemon keeps its sockets to its owner, and ends at once and without a trace', async () => {
  const { child, exit } = await home.startDaemon();
  const socket = await stat(path.join(home.directory, 'zeq.sock'));
  expect(socket.mode & 0o777).toBe(0o700);

  expect(await home.run(['daemon', 'stop', `--pid=${child.pid}`])).toMatchObject({ code: 0 });
  expect(await exit).toEqual([0, null]);
  expect(await readdir(home.directory)).toEqual(['home', 'programs']);
});

test('what a command changes shows in the daemon, and the other way round', async () => {
  const { client } = await home.startDaemon();
  expect(await listProfiles(client)).toEqual([
    [halden, true, 'ines'],
    [northlight, false, undefined],
  ]);

  await home.run(['login', '--proxy=varnek.northlight.example', '--user=amara'], 'demo\n');
  await home.run(['logout', '--proxy=access.halden.example']);
  expect(await listProfiles(client)).toEqual([
    [halden, false, undefined],
    [northlight, true, 'amara'],
  ]);

  await client.logout({ clusterUri: northlight, removeProfile: true });
  await client.logout({ clusterUri: northlight, removeProfile: true });
  expect(await home.run(['ssh', '--proxy=varnek.northlight.example', 'gpu-lab-01'])).toMatchObject({
    code: 1,
  });
});

test('a broken profile is shown with its fault, and a missing home directory is told', async () => {
  const { client } = await home.startDaemon();
  const directory = home.environment.VARNEK_HOME ?? '';
  await writeFile(path.join(directory, 'profiles', 'access.halden.example.json'), '{"proxyHost": 7}');
  const { clusters } = await client.listRootClusters({}).response;
  expect(clusters[0]).toMatchObject({
    uri: halden,
    profileStatusError: expect.stringContaining('proxyHost'),
  });

  await rm(directory, { recursive: true });
  await expect(client.listRootClusters({}).response).rejects.toMatchObject({ code: 'NOT_FOUND' });
});

describe('logging in', () => {
  test('takes the right password only', async () => {
    const { client } = await home.startDaemon();
    const login = (password: string) =>
      client.login({
        clusterUri: northlight,
        params: { oneofKind: 'local', local: { user: 'amara', password, token: '' } },
      }).response;

    await expect(login('guess')).rejects.toMatchObject({ code: 'PERMISSION_DENIED' });
    await login('demo');
    expect(await client.getCluster({ clusterUri: northlight }).response).toMatchObject({
      name: 'northlight-lab',
      loggedInUser: { name: 'amara', acl: { reviewRequests: true } },
    });
    expect((await home.run(['demo', 'journal'])).output).not.toContain('guess');
  });

  test('with a second factor ends with the right code, or with a touch of the key', async () => {
    const { client } = await home.startDaemon();
    const dismissal = { code: status.ABORTED, details: 'MFA modal closed by user' };
    const answers: ((answer: sendUnaryData<PromptMFAResponse>) => void)[] = [
      (answer) => answer(null, { totpCode: '12345' }),
      (answer) => answer(dismissal),
      (answer) => answer(null, { totpCode: makeOneTimeCode(demoCodeSecret).replace(/^.../, '$& ') }),
    ];
    const application = await answerCallbacks(client, {
      promptMFA: (_call, answer) => answers.shift()?.(answer),
    } satisfies Partial<IZeqdEventsService>);
    const local = { user: 'kim', password: 'demo', token: '' };
    const login = () => client.login({ clusterUri: halden, params: { oneofKind: 'local', local } }).response;

    await expect(login()).rejects.toMatchObject({ code: 'PERMISSION_DENIED' });
    await expect(login()).rejects.toMatchObject({ code: 'ABORTED', message: dismissal.details });
    expect((await listProfiles(client))[0]).toEqual([halden, true, 'ines']);
    await login();
    expect((await listProfiles(client))[0]).toEqual([halden, true, 'kim']);
    await Promise.all([login(), expect.poll(() => control.touchKey()).toBe(1)]);
    application.forceShutdown();
  });

  test('with a hardware key takes its slot, changes its first PIN, and asks for the new one from then on', async () => {
    const { client } = await home.startDaemon();
    const questions: string[] = [];
    const application = await answerCallbacks(client, {
      confirmHardwareKeySlotOverwrite: (_call, answer) => {
        questions.push('slot');
        answer(null, { confirmed: true });
      },
      promptHardwareKeyPIN: ({ request }, answer) => {
        questions.push(request.pinOptional ? 'first PIN' : 'PIN');
        answer(null, { pin: request.pinOptional ? '' : '24681357' });
      },
      promptHardwareKeyPINChange: (_call, answer) => {
        questions.push('new PIN');
        answer(null, { pin: '24681357', puk: '11223344', pukChanged: true });
      },
      promptHardwareKeyTouch: (call) => {
        questions.push('touch');
        call.on('cancelled', () => questions.push('touched'));
      },
    } satisfies Partial<IZeqdEventsService>);
    const local = { user: 'rafael', password: 'demo', token: '' };
    for (let login = 0; login < 2; login++) {
      await Promise.all([
        client.login({ clusterUri: halden, params: { oneofKind: 'local', local } }),
        expect.poll(() => control.touchKey()).toBe(1),
      ]);
    }
    const firstLogin = ['slot', 'first PIN', 'new PIN', 'touch', 'touched'];
    await expect.poll(() => questions).toEqual([...firstLogin, 'PIN', 'touch', 'touched']);
    application.forceShutdown();
  });

  test('through a provider waits until the user has chosen in the browser, or gives up', async () => {
    const { client } = await home.startDaemon();
    const signOn = (abort?: AbortSignal) =>
      client.login(
        {
          clusterUri: northlight,
          params: { oneofKind: 'sso', sso: { providerType: 'saml', providerName: 'northlight' } },
        },
        { abort },
      ).response;
    const choose = async (page: string, user: string, { origin } = new URL(page)) => {
      const body = new URLSearchParams({ user });
      return await (await fetch(page, { method: 'POST', headers: { origin }, body })).text();
    };

    const cancellation = new AbortController();
    const givenUp = expect(signOn(cancellation.signal)).rejects.toMatchObject({ code: 'CANCELLED' });
    const oldPage = await home.waitForOpenedLink();
    cancellation.abort();
    await givenUp;
    expect(await choose(oldPage, 'yuki@northlight.example')).toContain('No login waits here');

    const refused = expect(signOn()).rejects.toMatchObject({ code: 'PERMISSION_DENIED' });
    const page = await home.waitForOpenedLink();
    expect(await choose(page, 'yuki@northlight.example', new URL('http://elsewhere.example'))).toContain(
      'Who are you?',
    );
    await choose(page, '');
    await refused;

    const loggedIn = signOn();
    await choose(await home.waitForOpenedLink(), 'yuki@northlight.example');
    await loggedIn;
    expect((await listProfiles(client))[1]).toEqual([northlight, true, 'yuki@northlight.example']);
  });

  test('without a password leads through the key, its PIN and the choice of a user', async () => {
    const { client } = await home.startDaemon();
    const { requests, responses, status } = client.loginPasswordless();
    await requests.send({ request: { oneofKind: 'init', init: { clusterUri: halden } } });

    const pins = ['4321', '7777', '1234'];
    const prompts: (string | undefined)[] = [];
    for await (const { prompt, credentials } of responses) {
      prompts.push(PasswordlessPrompt[prompt]);
      if (prompt === PasswordlessPrompt.TAP) await expect.poll(() => control.touchKey()).toBe(1);
      if (prompt === PasswordlessPrompt.PIN || prompt > PasswordlessPrompt.CREDENTIAL) {
        await requests.send({ request: { oneofKind: 'pin', pin: { pin: pins.shift() ?? '' } } });
      }
      if (prompt === PasswordlessPrompt.CREDENTIAL) {
        const index = BigInt(credentials.findIndex(({ username }) => username === 'tom'));
        await requests.send({ request: { oneofKind: 'credential', credential: { index } } });
      }
    }
    expect(prompts).toEqual(['TAP', 'PIN', 'PIN', undefined, 'TAP', 'CREDENTIAL']);
    expect(await status).toMatchObject({ code: 'OK' });
    expect((await listProfiles(client))[0]).toEqual([halden, true, 'tom']);
    expect(JSON.stringify(await control.readJournal())).not.toMatch(/4321|1234/);
  });
});

test('a conversation that the application leaves early fails, and the journal shows what was said', async () => {
  const { client } = await home.startDaemon();
  const { requests, status } = client.loginPasswordless();
  await requests.send({ request: { oneofKind: 'init', init: { clusterUri: halden } } });
  await requests.complete();
  await expect.poll(() => control.touchKey()).toBe(1);
  await expect(status).rejects.toMatchObject({ code: 'INVALID_ARGUMENT' });
  expect((await home.run(['demo', 'journal'])).output).toMatch(
    /LoginPasswordless .*"clusterUri":"\/clusters\/access.halden.example".* INVALID_ARGUMENT/,
  );
});

describe('resources', () => {
  async function listAll(client: TerminalServiceClient, request: Partial<ListUnifiedResourcesRequest>) {
    const names: string[] = [];
    let startKey = '';
    do {
      const { resources, nextKey } = await client.listUnifiedResources(
        ListUnifiedResourcesRequest.create({ clusterUri: halden, limit: 24, ...request, startKey }),
      ).response;
      names.push(...resources.map(({ resource }) => JSON.stringify(resource)));
      startKey = nextKey;
    } while (startKey !== '');
    return names;
  }

  test.each([
    { sortBy: undefined },
    { sortBy: { field: 'name', isDesc: false } },
    { sortBy: { field: 'name', isDesc: true } },
    { sortBy: { field: 'kind', isDesc: false } },
    { sortBy: { field: 'kind', isDesc: true } },
  ])('come page by page, none lost and none twice: $sortBy', async ({ sortBy }) => {
    const { client } = await home.startDaemon();
    const paged = await listAll(client, { sortBy, includeRequestable: true });
    const whole = await listAll(client, { sortBy, includeRequestable: true, limit: 1000 });
    expect(new Set(paged).size).toBe(whole.length);
    expect(paged).toEqual(whole);
    expect(whole.length).toBeGreaterThan(300);
  });

  test('are split by the rights of the user', async () => {
    const { client } = await home.startDaemon();
    const reachable = await listAll(client, {});
    const requestable = await listAll(client, { searchAsRoles: true });
    const both = await listAll(client, { includeRequestable: true });
    expect(requestable.length).toBeGreaterThan(0);
    expect(new Set([...reachable, ...requestable])).toEqual(new Set(both));
    expect(both.length).toBe(reachable.length + requestable.length);
  });

  test('can be pinned, and the pins outlive the daemon', async () => {
    const { client, child, exit } = await home.startDaemon();
    await client.updateUserPreferences({
      clusterUri: halden,
      userPreferences: { clusterPreferences: { pinnedResources: { resourceIds: ['grafana/grafana/app'] } } },
    });
    child.kill();
    await exit;

    const { client: next } = await home.startDaemon();
    expect(await listAll(next, { pinnedOnly: true })).toEqual([expect.stringContaining('Grafana')]);
    const { userPreferences } = await next.getUserPreferences({ clusterUri: halden }).response;
    expect(userPreferences?.unifiedResourcePreferences).toBeDefined();
  });
});

describe('ssh', () => {
  const proxy = '--proxy=access.halden.example';

  beforeEach(() => home.run(['login', proxy, '--user=ines'], 'demo\n'));

  test('opens a real terminal in the home directory of the server', async () => {
    const terminal = spawnTerminal(zeqPath, [proxy, 'ssh', '--no-resume', 'root@web-prod-01'], {
      env: home.environment,
      cols: 123,
    });
    let screen = '';
    terminal.onData((data) => {
      screen += data;
    });
    terminal.write('stty size; ls; sleep 9\r');
    await expect.poll(() => screen).toMatch(/root@web-prod-01.*:~# [\s\S]* 123\r\n[\s\S]*README.txt/);
    terminal.write('\x03exit 7\r');
    const { exitCode } = await new Promise<{ exitCode: number }>((resolve) => terminal.onExit(resolve));
    expect(exitCode).toBe(7);
    // The application looks after every change there.
    expect(await readdir(home.zeqHome)).toEqual(['profiles']);
  });

  test.each([
    ['an unknown server', ['nowhere'], 'no server "nowhere"'],
    ['a refused login', ['root@web-dev-01'], 'may not log in to web-dev-01 as root'],
    ['an option in place of a server', ['--', '-oProxyCommand=id'], 'is not a server'],
    ['an option in place of a login', ['--', '-lroot@web-dev-01'], 'is not a login'],
    ['an unknown option', ['--tunnel', 'web-dev-01'], "Unknown option '--tunnel'"],
  ])('refuses %s', async (_case, args, message) => {
    const result = await home.run([proxy, 'ssh', ...args]);
    expect(result).toMatchObject({ code: 1, errors: expect.stringContaining(message) });
  });

  test('refuses an expired session, and so does the daemon, which a new login resolves', async () => {
    const { client } = await home.startDaemon();
    await home.run(['demo', 'expire', proxy]);
    expect(await home.run([proxy, 'ssh', 'web-dev-01'])).toMatchObject({
      code: 1,
      errors: expect.stringContaining('has expired'),
    });
    await expect(client.getCluster({ clusterUri: halden }).response).rejects.toMatchObject({
      meta: { 'is-resolvable-with-relogin': 'true' },
    });
  });
});

test('a callback reaches the application, which answers it or sees it cancelled', async () => {
  const { client } = await home.startDaemon();
  const cancellation = new EventEmitter();
  const cancelled = once(cancellation, 'cancelled');
  const application = await answerCallbacks(client, {
    promptMFA: (call, answer) => answer(null, { totpCode: `${call.request.reason}: 123456` }),
    promptHardwareKeyTouch: (call) => call.on('cancelled', () => cancellation.emit('cancelled')),
  } satisfies Partial<IZeqdEventsService>);

  const answer = await home.run(['demo', 'send', 'PromptMFA', '{"reason": "Payday"}']);
  expect(JSON.parse(answer.output)).toEqual({ totpCode: 'Payday: 123456' });

  const touch = home.run(['demo', 'send', 'PromptHardwareKeyTouch']);
  await expect.poll(async () => (await home.run(['demo', 'cancel'])).output).toBe('Cancelled calls: 1\n');
  await cancelled;
  expect(await touch).toMatchObject({ code: 1, errors: expect.stringContaining('CANCELLED') });
  application.forceShutdown();
});

test('a headless command waits until the application approves or rejects it', async () => {
  const { client } = await home.startDaemon();
  const questions: SendPendingHeadlessAuthenticationRequest[] = [];
  const application = await answerCallbacks(client, {
    sendPendingHeadlessAuthentication: ({ request }) => questions.push(request),
  } satisfies Partial<IZeqdEventsService>);
  const runHeadless = async (state: HeadlessAuthenticationState) => {
    const args = ['ssh', '--proxy=access.halden.example', '--headless', 'deploy@web-dev-01'];
    const command = home.run(args, 'echo "I am $USER"; exit\n');
    await expect.poll(() => questions).toHaveLength(1);
    const { rootClusterUri = '', headlessAuthenticationId = '' } = questions.pop() ?? {};
    const update = { rootClusterUri, headlessAuthenticationId, state };
    await client.updateHeadlessAuthenticationState(update);
    const result = await command;
    expect(result.errors).toContain(`Request ID: ${headlessAuthenticationId}`);
    return result;
  };

  // The first one may come before the application watches.
  const approved = runHeadless(HeadlessAuthenticationState.APPROVED);
  await client.startHeadlessWatcher({ rootClusterUri: halden });
  expect(await approved).toMatchObject({ code: 0, output: expect.stringContaining('I am deploy') });
  const rejected = await runHeadless(HeadlessAuthenticationState.DENIED);
  expect(rejected).toMatchObject({ code: 1, errors: expect.stringContaining('was rejected') });
  application.forceShutdown();
});

test('on TCP each side shows its certificate, and strangers are turned away', async () => {
  const certificates = path.join(home.directory, 'certs');
  await mkdir(certificates);
  const { port } = await home.startDaemon('tcp://localhost:0', [`--certs-dir=${certificates}`]);
  const zeqd = await readFile(path.join(certificates, 'zeqd.crt'));
  const makeCertificate = () => makeCert('localhost', 365);
  const credentialsOf = (own: KeyPair) => createClientCredentials(own, zeqd);

  const [mainProcess, renderer, stranger] = await Promise.all([
    makeCertificate(),
    makeCertificate(),
    makeCertificate(),
  ]);
  const client = connect(`localhost:${port}`, credentialsOf(mainProcess));
  // The window's certificate comes last: the call has to wait for it.
  const clusters = client.listRootClusters({}).response;
  await writeFile(path.join(certificates, 'main-process.crt'), mainProcess.cert);
  await writeFile(path.join(certificates, 'renderer.crt'), renderer.cert);
  expect((await clusters).clusters).toHaveLength(2);

  const refused = connect(`localhost:${port}`, credentialsOf(stranger));
  await expect(refused.listRootClusters({}).response).rejects.toMatchObject({ code: 'UNAVAILABLE' });

  const reloaded = await makeCertificate();
  await writeFile(path.join(certificates, 'renderer.crt'), reloaded.cert);
  await connect(`localhost:${port}`, credentialsOf(reloaded)).listRootClusters({});

  const application = new Server();
  application.addService(zeqdEventsServiceDefinition, {
    getUsageReportingSettings: (_call, answer) => answer(null, {}),
  } satisfies Partial<IZeqdEventsService>);
  const callbackPort = await promisify(application.bindAsync.bind(application))(
    'localhost:0',
    createServerCredentials(reloaded, zeqd),
  );
  await client.updateZeqdEventsServerAddress({ address: `localhost:${callbackPort}` });
  expect(await home.run(['demo', 'send', 'GetUsageReportingSettings'])).toMatchObject({ code: 0 });
  application.forceShutdown();
});

test('an ordered fault strikes the next call of its method alone, or each until it is lifted', async () => {
  const { client } = await home.startDaemon();
  await home.run([
    'demo',
    'fail',
    'ListRootClusters',
    '--code=ABORTED',
    '--message=Not today',
    '--metadata=a=b',
  ]);
  await client.getAuthSettings({ clusterUri: halden });
  await expect(client.listRootClusters({}).response).rejects.toMatchObject({
    code: 'ABORTED',
    message: 'Not today',
    meta: { a: 'b' },
  });
  await client.listRootClusters({});

  const lift = await control.failEveryCall('ListRootClusters', 'Never again');
  for (let call = 0; call < 2; call++) {
    await expect(client.listRootClusters({}).response).rejects.toThrow('Never again');
  }
  await lift();
  await client.listRootClusters({});
});
