import { assertUnreachable } from '#common/error';
import { Application, Database, Desktop, Kubernetes, ModelContextProtocol, Server } from '#design/Icon';
import { getDatabaseIconName } from './databaseIcon';
import { guessAppIcon } from './guessAppIcon';
import { getResourceName } from './resourceKey';
import type {
  ListedResource,
  ResourceApp,
  ResourceDatabase,
  ResourceDesktop,
  ResourceKube,
  ResourceNode,
  SharedResource,
} from './sharedResource';
import type { UnifiedResourceViewItem } from './viewItem';

type Ui = SharedResource['ui'];

export function mapResourceToViewItem({ resource, ui }: SharedResource): UnifiedResourceViewItem {
  switch (resource.kind) {
    case 'node':
      return makeUnifiedResourceViewItemNode(resource, ui);
    case 'db':
      return makeUnifiedResourceViewItemDatabase(resource, ui);
    case 'kube_cluster':
      return makeUnifiedResourceViewItemKube(resource, ui);
    case 'app':
      return makeUnifiedResourceViewItemApp(resource, ui);
    case 'windows_desktop':
      return makeUnifiedResourceViewItemDesktop(resource, ui);
    default:
      return assertUnreachable(resource);
  }
}

/** The fields that all kinds have in common. */
function copyCommonFields(resource: ListedResource, { ActionButton }: Ui) {
  const { labels, requiresRequest } = resource;
  return { name: getResourceName(resource), labels, requiresRequest, ActionButton };
}

export function makeUnifiedResourceViewItemNode(node: ResourceNode, ui: Ui): UnifiedResourceViewItem {
  const type = formatNodeSubKind(node.subKind);
  const addr = node.tunnel ? '' : node.addr;
  return {
    ...copyCommonFields(node, ui),
    primaryIconName: 'server',
    SecondaryIcon: Server,
    cardViewProps: { primaryDesc: type, secondaryDesc: addr },
    listViewProps: { resourceType: type, addr },
  };
}

export function formatNodeSubKind(subKind: string): string {
  return subKind === 'openssh' || subKind === 'openssh-ec2-ice' ? 'OpenSSH Server' : 'SSH Server';
}

export function makeUnifiedResourceViewItemDatabase(
  database: ResourceDatabase,
  ui: Ui,
): UnifiedResourceViewItem {
  const { type, description, protocol, targetHealth } = database;
  return {
    ...copyCommonFields(database, ui),
    primaryIconName: getDatabaseIconName(protocol),
    SecondaryIcon: Database,
    cardViewProps: { primaryDesc: type, secondaryDesc: description },
    listViewProps: { resourceType: type, description },
    status: targetHealth?.status,
  };
}

export function makeUnifiedResourceViewItemKube(kube: ResourceKube, ui: Ui): UnifiedResourceViewItem {
  return {
    ...copyCommonFields(kube, ui),
    primaryIconName: 'kube',
    SecondaryIcon: Kubernetes,
    cardViewProps: { primaryDesc: 'Kubernetes' },
    listViewProps: { resourceType: 'Kubernetes' },
    status: kube.targetHealth?.status,
  };
}

export function makeUnifiedResourceViewItemApp(app: ResourceApp, ui: Ui): UnifiedResourceViewItem {
  const common = {
    ...copyCommonFields(app, ui),
    primaryIconName: guessAppIcon(app),
  };
  if (app.subKind === 'mcp') {
    const description = app.description || 'MCP server';
    return {
      ...common,
      SecondaryIcon: ModelContextProtocol,
      cardViewProps: { primaryDesc: description },
      listViewProps: { resourceType: 'MCP Server', description },
    };
  }
  const { description, addrWithProtocol: addr, samlApp } = app;
  return {
    ...common,
    SecondaryIcon: Application,
    cardViewProps: { primaryDesc: description, secondaryDesc: addr },
    listViewProps: samlApp
      ? { resourceType: 'SAML Application', description: '', addr }
      : { resourceType: 'Application', description, addr },
  };
}

export function makeUnifiedResourceViewItemDesktop(
  desktop: ResourceDesktop,
  ui: Ui,
): UnifiedResourceViewItem {
  return {
    ...copyCommonFields(desktop, ui),
    primaryIconName: 'windows',
    SecondaryIcon: Desktop,
    cardViewProps: { primaryDesc: 'Windows', secondaryDesc: desktop.addr },
    listViewProps: { resourceType: 'Windows', addr: desktop.addr },
  };
}
