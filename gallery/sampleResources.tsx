import { ButtonBorder } from '#design/Button';
import type { Label } from '#gen/varnek/lib/orvane/v1/label';
import { MenuLogin } from '#shared/components/LoginMenus';
import type { ListedResource, SharedResource } from '#shared/components/UnifiedResources';
import { formatDatabaseInfo } from '#shared/libs/databases';

const names = ['billing', 'checkout', 'grafana', 'inventory', 'mail', 'payments', 'reports', 'search'];

/** Any number of resources of all kinds, each with eight labels; the same ones each time. */
export function makeSampleResources(count: number): SharedResource[] {
  return Array.from({ length: count }, (_, index) => makeSampleResource(index));
}

export function makeSampleResource(index: number): SharedResource {
  const resource = describe(index);
  return { resource, ui: { ActionButton: resource.kind === 'node' ? connectMenu : connectButton } };
}

const connectButton = (
  <ButtonBorder size="small" width={90} textTransform="none">
    Connect
  </ButtonBorder>
);
const connectMenu = (
  <MenuLogin getLoginItems={() => [{ login: 'root', url: '' }]} onSelect={() => {}} buttonWidth={90} />
);

function describe(index: number): ListedResource {
  const team = names[index % names.length] ?? '';
  const name = `${team}-${index}`;
  const common = { name, labels: makeLabels(index, team), requiresRequest: index % 11 === 10 };
  switch (index % 5) {
    case 0:
      return {
        ...common,
        kind: 'node',
        id: `id-${index}`,
        hostname: name,
        addr: `10.0.${index >> 8}.${index & 255}:3022`,
        tunnel: index % 3 === 0,
        subKind: '',
      };
    case 1: {
      const protocol = index % 2 === 0 ? 'postgres' : 'mysql';
      return {
        ...common,
        kind: 'db',
        description: `Orders of ${team}`,
        type: formatDatabaseInfo('rds', protocol).title,
        protocol,
        targetHealth: { status: index % 4 === 0 ? 'unhealthy' : 'healthy', error: '', message: '' },
      };
    }
    case 2:
      return { ...common, kind: 'kube_cluster' };
    case 3:
      return {
        ...common,
        kind: 'app',
        friendlyName: '',
        description: `What ${team} looks like`,
        addrWithProtocol: `https://${name}.north.example`,
        awsConsole: false,
        samlApp: false,
        subKind: '',
      };
    default:
      return { ...common, kind: 'windows_desktop', addr: `${name}.north.example` };
  }
}

function makeLabels(index: number, team: string): Label[] {
  return [
    { name: 'env', value: index % 2 === 0 ? 'production' : 'staging' },
    { name: 'team', value: team },
    { name: 'region', value: ['eu-central-1', 'us-east-2', 'ap-southeast-1'][index % 3] ?? '' },
    { name: 'owner', value: `${team}-on-call@north.example` },
    { name: 'cost-center', value: `${4000 + (index % 90)}` },
    { name: 'os', value: 'linux' },
    { name: 'tier', value: index % 4 === 0 ? 'critical' : 'standard' },
    { name: 'managed-by', value: 'platform' },
  ];
}
