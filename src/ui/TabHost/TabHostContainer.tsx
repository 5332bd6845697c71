import { styledWith } from '#design/styleProps';
import { useAppContext } from '../hooks/useAppContext';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { WorkspacesState } from '../services/workspaces/workspace';
import { ClusterConnectPanel } from './ClusterConnectPanel';
import { DocumentsRenderer } from './DocumentsRenderer';
import { WorkspaceTabs } from './WorkspaceTabs';

const Column = styledWith('div')({
  display: 'flex',
  flexDirection: 'column',
  flex: '1 1 0',
  minWidth: 0,
  minHeight: 0,
});

/** Shows the tabs of the active workspace, or how to get to one. */
export function TabHostContainer() {
  const { workspacesService } = useAppContext();
  const rootClusterUri = useStoreSelector('workspacesService', getRootClusterUri);
  if (!rootClusterUri) return <ClusterConnectPanel />;
  return (
    <Column>
      <WorkspaceTabs documentsService={workspacesService.getWorkspaceDocumentService(rootClusterUri)} />
      <DocumentsRenderer />
    </Column>
  );
}

function getRootClusterUri({ rootClusterUri }: WorkspacesState) {
  return rootClusterUri;
}
