import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import type { ResourceServer } from './resourceServer';

const { colors, space, typography } = theme;

const Block = styledWith('li')({
  ...typography.body2,
  lineHeight: '20px',
  padding: `${space[2]}px ${space[3]}px`,
  borderLeft: `4px solid ${colors.interactive.solid.alert.default}`,
  overflowWrap: 'anywhere',
  '& + &': { borderTop: `1px solid ${colors.spotBackground[1]}` },
});

const List = styledWith('ul')({ margin: 0, padding: 0, listStyle: 'none' });

/** What each service says about its connection. */
export function UnhealthyServerList({ servers }: { servers: ResourceServer[] }) {
  return (
    <List>
      {servers.map(({ kind, hostname, hostId, targetHealth }) => (
        <Block key={`${kind}/${hostId}`}>
          <Fact name="Hostname" value={hostname} />
          <Fact name="UUID" value={hostId} />
          <Fact name="Status" value={targetHealth?.status || 'unknown'} />
          {targetHealth?.message && <Fact name="Message" value={targetHealth.message} />}
          {targetHealth?.error && <Fact name="Error" value={targetHealth.error} />}
        </Block>
      ))}
    </List>
  );
}

function Fact({ name, value }: { name: string; value: string }) {
  return (
    <div>
      <b>{name}:</b> {value}
    </div>
  );
}
