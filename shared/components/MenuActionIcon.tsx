import type { ComponentProps, MouseEvent, ReactNode } from 'react';
import { ButtonIcon } from '#design/Button';
import { type Glyph, type IconProps, MoreHoriz } from '#design/Icon';
import { Menu, type MenuProps, useMenuButton } from '#design/Menu';
import { HoverTooltip } from '#design/Tooltip';

interface MenuActionIconProps {
  Icon?: Glyph;
  iconSize?: IconProps['size'];
  /** Explains the button. */
  tooltip?: string;
  buttonIconProps?: ComponentProps<typeof ButtonIcon>;
  menuProps?: Partial<MenuProps>;
  defaultOpen?: boolean;
  /** The entries. Any click on them closes the menu, unless what is clicked stops the event. */
  children?: ReactNode;
}

/** A glyph that opens a menu of actions. */
export function MenuActionIcon({
  Icon = MoreHoriz,
  iconSize = 'medium',
  tooltip,
  buttonIconProps,
  menuProps,
  defaultOpen,
  children,
}: MenuActionIconProps) {
  const menu = useMenuButton({ defaultOpen });

  function open(event: MouseEvent) {
    // The button may be in a row that can be clicked, too.
    event.stopPropagation();
    menu.open();
  }

  return (
    <>
      <HoverTooltip tipContent={tooltip} placement="bottom">
        <ButtonIcon {...buttonIconProps} {...menu.buttonProps} onClick={open}>
          <Icon size={iconSize} />
        </ButtonIcon>
      </HoverTooltip>
      <Menu
        {...menu.menuProps}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'center' }}
        transformOrigin={{ vertical: 'top', horizontal: 'center' }}
        autoFocus
        menuListProps={{ onClick: menu.close }}
        {...menuProps}
      >
        {children}
      </Menu>
    </>
  );
}
