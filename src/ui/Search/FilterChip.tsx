import { focusRing } from '#design/focusRing';
import { Cross } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import type { DocumentClusterResourceKind } from '../services/documents/document';
import { resourceTypeToReadableName, type SearchFilter } from '../services/search/searchResult';

const Chip = styledWith('span')({
  display: 'inline-flex',
  alignItems: 'center',
  gap: theme.space[1],
  maxWidth: '100%',
  padding: `0 ${theme.space[2]}px`,
  borderRadius: theme.radii[2],
  background: theme.colors.spotBackground[1],
  lineHeight: '24px',
  whiteSpace: 'nowrap',
});

const RemoveButton = styledWith('button')({
  display: 'flex',
  padding: 0,
  border: 'none',
  background: 'none',
  color: 'inherit',
  cursor: 'pointer',
  '&:focus-visible': focusRing,
});

const names: Record<DocumentClusterResourceKind, string> = {
  ...resourceTypeToReadableName,
  mcp: 'MCP Servers',
};

type FilterChipProps = {
  filter: SearchFilter;
  getClusterName(uri: string): string;
  onRemove(): void;
};

export function FilterChip({ filter, getClusterName, onRemove }: FilterChipProps) {
  const name = filter.filter === 'cluster' ? getClusterName(filter.clusterUri) : names[filter.resourceType];
  return (
    <Chip title={name}>
      <RemoveButton type="button" title="Remove filter" onClick={onRemove}>
        <Cross size={13} />
      </RemoveButton>
      <span style={{ overflow: 'hidden', textOverflow: 'ellipsis' }}>{name}</span>
    </Chip>
  );
}
