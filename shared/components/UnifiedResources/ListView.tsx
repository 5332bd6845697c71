import { useCallback, useRef, useState } from 'react';
import { useItemsInSight } from '#shared/hooks/useItemsInSight';
import { LoadingListItem } from './LoadingListItem';
import { LoadingSkeleton } from './LoadingSkeleton';
import { ResourceListItem } from './ResourceListItem';
import { ROW_HEIGHT } from './RowLayout';
import type { ResourceViewProps } from './resourceViewProps';

interface ListViewProps extends ResourceViewProps {
  expandAllLabels: boolean;
}

/** Resources as a list of rows. */
export function ListView({
  mappedResources,
  pinnedResources,
  selectedResources,
  isProcessing,
  expandAllLabels,
  ...actions
}: ListViewProps) {
  const { showsLabels, changeShowLabels } = useShownLabels(expandAllLabels);
  const list = useRef<HTMLDivElement>(null);
  const { first, end, before, after } = useItemsInSight(list, {
    count: mappedResources.length,
    lineHeight: ROW_HEIGHT,
  });

  return (
    <div ref={list}>
      <div style={{ height: before }} />
      {mappedResources.slice(first, end).map(({ id, key, item, ...resource }, index) => (
        <div key={id} data-line={first + index}>
          <ResourceListItem
            resourceKey={key}
            viewItem={item}
            pinned={pinnedResources.has(key)}
            selected={selectedResources.has(key)}
            showLabels={showsLabels(key)}
            onShowLabelsChange={changeShowLabels}
            {...resource}
            {...actions}
          />
        </div>
      ))}
      <div style={{ height: after }} />
      {isProcessing && <LoadingSkeleton count={24} Element={LoadingListItem} />}
    </div>
  );
}

/** Which rows show their labels: as the whole list does, but for those that the user has changed since. */
function useShownLabels(expandAllLabels: boolean) {
  const [{ base, exceptions }, setState] = useState({ base: expandAllLabels, exceptions: new Set<string>() });
  if (base !== expandAllLabels) setState({ base: expandAllLabels, exceptions: new Set() });

  const changeShowLabels = useCallback((key: string, showLabels: boolean) => {
    setState(({ base, exceptions }) => {
      const others = new Set(exceptions);
      if (showLabels === base) others.delete(key);
      else others.add(key);
      return { base, exceptions: others };
    });
  }, []);
  return { showsLabels: (key: string) => exceptions.has(key) !== base, changeShowLabels };
}
