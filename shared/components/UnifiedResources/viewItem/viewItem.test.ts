import { expect, test } from 'vitest';
import { guessAppIcon } from './guessAppIcon';
import { mapResourceToViewItem } from './mapResourceToViewItem';
import { generateUnifiedResourceKey } from './resourceKey';
import type { ResourceApp } from './sharedResource';

const app: ResourceApp = {
  kind: 'app',
  name: 'reports',
  friendlyName: '',
  description: '',
  addrWithProtocol: 'https://reports.example',
  awsConsole: false,
  samlApp: false,
  subKind: '',
  labels: [],
  requiresRequest: false,
};

const icon = (value: string) => ({ labels: [{ name: 'varnek.icon', value }] });

test.each<[expected: string, Partial<ResourceApp>]>([
  ['application', { name: 'reports' }],
  ['grafana', { name: 'reports', friendlyName: 'Grafana' }],
  ['grafana', { name: 'reports', ...icon('grafana') }],
  ['application', { name: 'grafana', ...icon('default') }],
  ['grafana', { name: 'grafana', ...icon('Slack') }],
  ['git', { name: 'GitHub Enterprise' }],
  ['box', { name: 'dropbox-prod' }],
  ['clearfeed', { name: 'Clearfeed (Google Auth)' }],
  ['grafana', { name: '[grafana]' }],
  ['microsoftadvertising', { name: 'microsoft-spreadsheet' }],
  ['googlecloud', { name: 'gcp-billing' }],
  ['awsquicksight', { name: 'Quick Suite', awsConsole: true }],
  ['awsidentityandaccessmanagementiam', { name: 'grafana', awsConsole: true }],
  ['awsaccount', { name: 'grafana', subKind: 'aws_ic_account' }],
])('guesses the icon %s from %j', (expected, fields) => {
  expect(guessAppIcon({ ...app, ...fields })).toBe(expected);
});

test('shows no address of a server behind a tunnel, and no description of a SAML application in its row', () => {
  const common = { labels: [], requiresRequest: false };
  const server = {
    ...common,
    kind: 'node',
    id: '42',
    hostname: 'Web-1',
    addr: '10.0.0.1:22',
    tunnel: true,
    subKind: 'openssh',
  } as const;
  expect(mapResourceToViewItem({ resource: server, ui: { ActionButton: null } })).toMatchObject({
    cardViewProps: { primaryDesc: 'OpenSSH Server', secondaryDesc: '' },
    listViewProps: { addr: '' },
  });
  const samlApp = { ...app, samlApp: true, description: 'Payroll' };
  expect(mapResourceToViewItem({ resource: samlApp, ui: { ActionButton: null } })).toMatchObject({
    cardViewProps: { primaryDesc: 'Payroll' },
    listViewProps: { resourceType: 'SAML Application', description: '' },
  });
});

test('gives a resource the same key as other clients, which share its pins', () => {
  expect(generateUnifiedResourceKey({ ...app, friendlyName: 'Grafana Prod', name: 'grafana' })).toBe(
    'grafana prod/grafana/app',
  );
  expect(generateUnifiedResourceKey(app)).toBe('reports/app');
});
