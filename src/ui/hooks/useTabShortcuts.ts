import { useMemo } from 'react';
import type { DocumentsService } from '../services/documents/documentsService';
import { buildTabsShortcuts } from '../services/documents/tabsShortcuts';
import { useKeyboardShortcuts } from './useKeyboardShortcuts';
import { useNewTabOpener } from './useNewTabOpener';

/** Lets shortcuts choose, close and open the tabs of a workspace while the view is mounted. */
export function useTabShortcuts(documentsService: DocumentsService): void {
  const newTabOpener = useNewTabOpener();
  useKeyboardShortcuts(
    useMemo(() => buildTabsShortcuts(documentsService, newTabOpener), [documentsService, newTabOpener]),
  );
}
