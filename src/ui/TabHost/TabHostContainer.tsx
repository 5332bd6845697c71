import { styledWith } from '#design/styleProps';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { WorkspacesState } from '../services/workspaces/workspace';
import { ClusterConnectPanel } from './ClusterConnectPanel';
import { DocumentsRenderer } from './DocumentsRenderer';
import { Tabs } from './Tabs';

const Column = styledWith('div')({
  display: 'flex',
  flexDirection: 'column',
  flex: '1 1 0',
  minWidth: 0,
  minHeight: 0,
});

/** Shows the tabs of the active workspace, or how to get to one. */
export function TabHostContainer() {
  const hasActiveWorkspace = useStoreSelector('workspacesService', isAnyActive);
  if (!hasActiveWorkspace) return <ClusterConnectPanel />;
  return (
    <Column>
      <Tabs />
      <DocumentsRenderer />
    </Column>
  );
}

function isAnyActive({ rootClusterUri }: WorkspacesState): boolean {
  return rootClusterUri !== undefined;
}
