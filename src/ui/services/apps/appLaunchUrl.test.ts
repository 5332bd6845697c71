import { expect, test } from 'vitest';
import { App } from '#gen/varnek/lib/orvane/v1/app';
import { getWebAppLaunchUrl } from './appLaunchUrl';

test("an application's address can't lead to another page of the cluster", () => {
  const app = App.create({
    endpointUri: 'http://wiki',
    fqdn: 'wiki/../../logout?',
    publicAddr: 'wiki.example',
  });
  const cluster = { name: 'halden', uri: '/clusters/halden', proxyHost: 'access.halden.example' };
  const { pathname } = new URL(getWebAppLaunchUrl(app, { cluster, rootCluster: cluster }));
  expect(pathname).toMatch(/^\/web\/launch\/[^/]+\/halden\/wiki\.example$/);
});
