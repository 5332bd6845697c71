import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdir } from 'node:fs/promises';
import net from 'node:net';
import path from 'node:path';
import { text } from 'node:stream/consumers';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Gateway } from '#gen/varnek/lib/orvane/v1/gateway';
import { CreateGatewayRequest } from '#gen/varnek/lib/orvane/v1/gateway_requests';
import type { TerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import { TestHome } from '../testing/zeq';

const halden = '/clusters/access.halden.example';

let home: TestHome;
let client: TerminalServiceClient;
beforeEach(async () => {
  home = await TestHome.create();
  ({ client } = await home.startDaemon());
});
afterEach(() => home.remove());

const create = (target: string, options: Partial<CreateGatewayRequest> = {}) =>
  client.createGateway(CreateGatewayRequest.create({ targetUri: `${halden}/${target}`, ...options }))
    .response;

const addressOf = ({ localAddress, localPort }: Gateway) => `${localAddress}:${localPort}`;

/** Runs the client of a gateway as its tab does. */
async function runClient({ gatewayCliCommand }: Gateway, input: string) {
  const { path: program = '', args = [], env = [] } = gatewayCliCommand ?? {};
  const variables = Object.fromEntries(env.map((line) => line.split('=')));
  const child = spawn(program, args.slice(1), { env: { ...home.environment, ...variables } });
  child.stdin.end(input);
  const [output, errors] = await Promise.all([text(child.stdout), text(child.stderr)]);
  return output + errors;
}

test('a database answers queries while somebody is connected, as the user that was chosen', async () => {
  const gateway = await create('dbs/billing-dev', { targetUser: 'reader', targetSubresourceName: 'shop' });
  const output = await runClient(
    gateway,
    'SELECT count(*), current_user FROM orders;\nDELETE FROM orders;\n',
  );
  expect(output).toMatch(/500 +\| reader[\s\S]*permission denied for table orders/);
}, 60_000);

test('a gateway keeps its address when its port changes, and takes no port that is in use', async () => {
  const [first, second] = [await create('apps/grafana'), await create('apps/jira')];
  const connection = net.connect(Number(first.localPort), first.localAddress);
  await once(connection, 'connect');

  const { uri: gatewayUri } = first;
  const takeUsedPort = client.setGatewayLocalPort({ gatewayUri, localPort: second.localPort }).response;
  await expect(takeUsedPort).rejects.toMatchObject({ code: 'ALREADY_EXISTS' });
  expect(connection.closed).toBe(false);

  const closed = once(connection, 'close');
  const moved = await client.setGatewayLocalPort({ gatewayUri, localPort: '' }).response;
  expect(moved).toEqual({ ...first, localPort: expect.not.stringContaining(first.localPort) });
  await closed;
  expect(await (await fetch(`http://${addressOf(moved)}`)).text()).toContain('Dashboards of all services');

  await client.removeGateway({ gatewayUri });
  await expect(fetch(`http://${addressOf(moved)}`)).rejects.toThrow();
  expect((await client.listGateways({}).response).gateways).toEqual([second]);
});

test('an application with several ports is reached at the one that is named', async () => {
  await expect(create('apps/message-broker', { targetSubresourceName: '80' })).rejects.toMatchObject({
    code: 'INVALID_ARGUMENT',
  });
  const gateway = await create('apps/message-broker', { targetSubresourceName: '5672' });
  const { uri: gatewayUri } = gateway;
  await client.setGatewayTargetSubresourceName({ gatewayUri, targetSubresourceName: '15673' });
  const connection = net.connect(Number(gateway.localPort), gateway.localAddress).end('Hello');
  expect(await text(connection)).toMatch(/port 15673 .*\r\nHello$/);
});

test('an assistant finds resources through an MCP server', async () => {
  const gateway = await create('apps/docs-search');
  const call = {
    method: 'tools/call',
    params: { name: 'find_resources', arguments: { words: 'billing dev' } },
  };
  const response = await fetch(`http://${addressOf(gateway)}`, {
    method: 'POST',
    body: JSON.stringify({ jsonrpc: '2.0', id: 1, ...call }),
  });
  expect(await response.json()).toMatchObject({
    id: 1,
    result: { content: [{ text: expect.stringContaining('billing-dev (db)') }] },
  });
});

test('a Kubernetes cluster shows its pods and their logs', async () => {
  const gateway = await create('kubes/halden-dev-eu-north-1');
  const kubeconfig = gateway.gatewayCliCommand?.env[0]?.replace('KUBECONFIG=', '') ?? '';
  const pods = `http://${addressOf(gateway)}/api/v1/namespaces/default/pods`;
  const { items } = await (await fetch(pods)).json();
  const log = await (await fetch(`${pods}/${items[0].metadata.name}/log?tailLines=2`)).text();
  expect(log.split('\n')).toHaveLength(3);

  await client.removeGateway({ gatewayUri: gateway.uri });
  expect(await readdir(path.dirname(kubeconfig))).toEqual([]);
});
