import { useMemo } from 'react';
import { useAppContext } from '../hooks/useAppContext';
import { useKeyboardShortcutFormatters } from '../hooks/useKeyboardShortcuts';
import { useNewTabOpener } from '../hooks/useNewTabOpener';
import { useStoreSelector } from '../hooks/useStoreSelector';
import { useTabShortcuts } from '../hooks/useTabShortcuts';
import type { DocumentsService } from '../services/documents/documentsService';
import { getActiveWorkspace } from '../services/workspaces/activeWorkspace';
import type { WorkspacesState } from '../services/workspaces/workspace';
import { openTabContextMenu } from './openTabContextMenu';
import type { TabActions } from './TabItem';
import { Tabs } from './Tabs';

/** The tab bar of the active workspace, with its shortcuts. */
export function WorkspaceTabs({ documentsService }: { documentsService: DocumentsService }) {
  const { mainProcessClient } = useAppContext();
  const { getLabelWithAccelerator } = useKeyboardShortcutFormatters();
  const documents = useStoreSelector('workspacesService', getDocuments);
  const location = useStoreSelector('workspacesService', getLocation);
  const newTabOpener = useNewTabOpener();

  useTabShortcuts(documentsService);
  const actions = useMemo(
    (): TabActions => ({
      onSelect: ({ uri }) => documentsService.open(uri),
      onClose: ({ uri }) => documentsService.close(uri),
      onContextMenu: (document) => void openTabContextMenu(mainProcessClient, documentsService, document),
      onMoved: (oldIndex, newIndex) => documentsService.swapPosition(oldIndex, newIndex),
    }),
    [documentsService, mainProcessClient],
  );

  return (
    <Tabs
      items={documents ?? []}
      activeTab={location}
      newTabTooltip={getLabelWithAccelerator('New Tab', 'newTab')}
      closeTabTooltip={getLabelWithAccelerator('Close', 'closeTab')}
      onNew={newTabOpener.openClusterTab}
      {...actions}
    />
  );
}

function getDocuments(state: WorkspacesState) {
  return getActiveWorkspace(state)?.documents;
}

function getLocation(state: WorkspacesState) {
  return getActiveWorkspace(state)?.location;
}
