import { type MouseEvent, memo } from 'react';
import { ButtonIcon } from '#design/Button';
import { Cross } from '#design/Icon';
import { LinearProgress } from '#shared/components/LinearProgress';
import type { WorkspaceDocument } from '../services/documents/document';
import { getStaticNameAndIcon } from './staticNameAndIcon';
import { TabContent, TabName, TabShape } from './tabStyle';
import { useTabDnD } from './useTabDnD';

/** What the user can do with a tab. Keep the functions the same between draws. */
export type TabActions = {
  onSelect(document: WorkspaceDocument): void;
  onClose(document: WorkspaceDocument): void;
  onContextMenu(document: WorkspaceDocument): void;
  onMoved(oldIndex: number, newIndex: number): void;
};

type TabItemProps = TabActions & {
  document: WorkspaceDocument;
  index: number;
  active: boolean;
  closeTabTooltip: string;
};

/** One tab. A switch of tabs draws again only the two that it concerns. */
export const TabItem = memo(function TabItem({
  document,
  index,
  active,
  closeTabTooltip,
  onSelect,
  onClose,
  onContextMenu,
  onMoved,
}: TabItemProps) {
  const { isDragging, dragProps } = useTabDnD(index, onMoved);
  const Icon = getStaticNameAndIcon(document)?.Icon;
  const isLoading = 'status' in document && document.status === 'connecting';

  function openMenu(event: MouseEvent) {
    event.preventDefault();
    onContextMenu(document);
  }

  function close(event: MouseEvent) {
    // A finger sees only the cross of the active tab. On any other, it means the tab.
    if (!active && isByFinger(event)) return;
    event.stopPropagation();
    onClose(document);
  }

  return (
    <TabShape
      role="tab"
      aria-selected={active}
      tabIndex={active ? 0 : -1}
      title={document.title}
      aria-label={document.title}
      isDragging={isDragging}
      onClick={() => onSelect(document)}
      onContextMenu={openMenu}
      {...dragProps}
    >
      <TabContent>
        {Icon && <Icon size="small" />}
        <TabName>{document.title}</TabName>
        {/* No stop for the Tab key, because screen readers say nothing of what lies in a tab. */}
        <ButtonIcon size={0} tabIndex={-1} title={closeTabTooltip} onClick={close}>
          <Cross size="small" />
        </ButtonIcon>
      </TabContent>
      {isLoading && active && <LinearProgress transparentBackground />}
    </TabShape>
  );
});

function isByFinger({ nativeEvent }: MouseEvent): boolean {
  return nativeEvent instanceof PointerEvent && nativeEvent.pointerType === 'touch';
}
