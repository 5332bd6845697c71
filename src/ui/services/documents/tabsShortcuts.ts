import type { KeyboardShortcutAction } from '#common/config/keymap';
import type { DocumentsService } from './documentsService';
import type { NewTabOpener } from './newTabOpener';

/** The shortcuts for tabs, in the workspace to which the documents belong. */
export function buildTabsShortcuts(
  documentsService: DocumentsService,
  { openClusterTab, openTerminalTab }: NewTabOpener,
) {
  function openAt(position: number): void {
    const document = documentsService.getDocuments()[position];
    if (document) documentsService.open(document.uri);
  }

  function openBeside(step: 1 | -1): void {
    const documents = documentsService.getDocuments();
    const active = documents.findIndex(({ uri }) => documentsService.isActive(uri));
    openAt((active + step + documents.length) % documents.length);
  }

  return {
    tab1: () => openAt(0),
    tab2: () => openAt(1),
    tab3: () => openAt(2),
    tab4: () => openAt(3),
    tab5: () => openAt(4),
    tab6: () => openAt(5),
    tab7: () => openAt(6),
    tab8: () => openAt(7),
    tab9: () => openAt(8),
    closeTab: () => documentsService.close(documentsService.getLocation() ?? ''),
    previousTab: () => openBeside(-1),
    nextTab: () => openBeside(1),
    newTab: openClusterTab,
    newTerminalTab: openTerminalTab,
  } satisfies Partial<Record<KeyboardShortcutAction, () => void>>;
}
