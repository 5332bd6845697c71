import { ChevronDown } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const Disclosure = styledWith('details')({
  ...theme.typography.body3,
  interpolateSize: 'allow-keywords',
  '&::details-content': {
    height: 0,
    overflow: 'hidden',
    transition: 'height 0.2s, content-visibility 0.2s allow-discrete',
  },
  '&[open]::details-content': { height: 'auto' },
  '&[open] .icon': { transform: 'rotate(180deg)' },
});

const Summary = styledWith('summary')({
  display: 'flex',
  alignItems: 'center',
  gap: theme.space[2],
  cursor: 'pointer',
  '& .icon': { transition: 'transform 0.2s' },
});

const Names = styledWith('ul')({
  maxHeight: '30vh',
  margin: 0,
  paddingInlineStart: '2.5em',
  listStyle: 'disc',
  overflow: 'auto',
  overflowWrap: 'anywhere',
});

type RolesProps = { roles: readonly string[]; expanded: boolean; setExpanded(expanded: boolean): void };

export function Roles({ roles, expanded, setExpanded }: RolesProps) {
  return (
    <Disclosure open={expanded} onToggle={({ currentTarget }) => setExpanded(currentTarget.open)}>
      <Summary>
        <ChevronDown size="small" />
        Roles ({roles.length})
      </Summary>
      {roles.length === 0 ? (
        'No roles.'
      ) : (
        <Names>
          {roles.map((role) => (
            <li key={role}>{role}</li>
          ))}
        </Names>
      )}
    </Disclosure>
  );
}
