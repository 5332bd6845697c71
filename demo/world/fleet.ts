import { labels } from './estate';
import type { Resource } from './model';
import { Random } from './random';

const depots: [string, ...string[]] = [
  'aarhus',
  'bergen',
  'gdansk',
  'hamburg',
  'malmo',
  'oslo',
  'riga',
  'rotterdam',
  'tallinn',
  'turku',
];
const devices: [string, ...string[]] = ['scanner', 'gate', 'scale', 'kiosk', 'tablet'];

/** The small computers of all depots: as many as it takes to see how the application copes with thousands. */
export function makeFleet(size: number): Resource[] {
  const random = new Random('fleet');
  return Array.from({ length: size }, (_, index) => {
    const depot = depots[index % depots.length] ?? depots[0];
    const device = random.pick(devices);
    return {
      kind: 'node',
      name: random.uuid(),
      hostname: `${depot}-${device}-${String(index + 1).padStart(4, '0')}`,
      addr: '',
      tunnel: true,
      subKind: '',
      labels: labels({
        depot,
        device,
        env: 'prod',
        firmware: `4.${random.below(6)}.${random.below(20)}`,
        bought: String(2019 + (index % 7)),
        floor: String(index % 3),
        network: `vlan-${10 + (index % 40)}`,
        team: 'logistics',
      }),
    };
  });
}
