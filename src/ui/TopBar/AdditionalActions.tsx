import { MoreVert } from '#design/Icon';
import { useMenuButton } from '#design/Menu';
import { Popover } from '#design/Popover';
import { Menu, MenuListItem } from '#shared/components/MenuList';
import { TopBarButton } from '../frames/window/TopBarButton';
import { useKeyboardShortcutFormatters } from '../hooks/useKeyboardShortcuts';
import { useMenuItems } from './useMenuItems';

/** A menu of the actions that have no other place in the window. */
export function AdditionalActions() {
  const { isOpen, close, buttonProps, menuProps } = useMenuButton();
  return (
    <>
      <TopBarButton {...buttonProps} isOpened={isOpen} title="Additional Actions">
        <MoreVert size="medium" />
      </TopBarButton>
      <Popover
        {...menuProps}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'right' }}
        transformOrigin={{ vertical: 'top', horizontal: 'right' }}
        trapFocus
        popoverCss={{ maxWidth: 'min(560px, 90%)' }}
      >
        <ActionsMenu closeMenu={close} />
      </Popover>
    </>
  );
}

function ActionsMenu({ closeMenu }: { closeMenu(): void }) {
  const items = useMenuItems();
  const { getAccelerator } = useKeyboardShortcutFormatters();
  return (
    <Menu>
      {items.map((item) => (
        <MenuListItem key={item.title} item={item} closeMenu={closeMenu} getAccelerator={getAccelerator} />
      ))}
    </Menu>
  );
}
