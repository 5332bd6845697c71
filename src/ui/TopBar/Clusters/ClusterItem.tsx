import { useCallback } from 'react';
import { Status } from '#design/Status';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { NavigableListItem } from '#shared/components/NavigableListItem';

const Name = styledWith('span')({ flex: '1 1 0', overflow: 'hidden', textOverflow: 'ellipsis' });

interface ClusterItemProps {
  item: Cluster;
  index: number;
  isSelected: boolean;
  onSelect(clusterUri: string): void;
}

export function ClusterItem({ item: { uri, name, leaf }, index, isSelected, onSelect }: ClusterItemProps) {
  const select = useCallback(() => onSelect(uri), [onSelect, uri]);
  return (
    <NavigableListItem
      index={index}
      onRun={select}
      title={name}
      style={{ gap: theme.space[1], paddingLeft: leaf ? theme.space[5] : undefined }}
    >
      <Name>{name}</Name>
      {!leaf && (
        <Status kind="primary" variant="filled" icon={false}>
          root
        </Status>
      )}
      {isSelected && (
        <Status kind="success" variant="filled" icon={false}>
          active
        </Status>
      )}
    </NavigableListItem>
  );
}
