import { type ComponentProps, type MouseEvent, type ReactNode, useRef, useState } from 'react';
import { ButtonIcon } from '#design/Button';
import { type Glyph, MoreHoriz } from '#design/Icon';
import { Menu, type MenuProps } from '#design/Menu';
import { HoverTooltip } from '#design/Tooltip';

interface MenuActionIconProps {
  Icon?: Glyph;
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
  tooltip,
  buttonIconProps,
  menuProps,
  defaultOpen = false,
  children,
}: MenuActionIconProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(defaultOpen);
  const close = () => setIsOpen(false);

  function open(event: MouseEvent) {
    // The button may stand in a row that can be clicked, too.
    event.stopPropagation();
    setIsOpen(true);
  }

  return (
    <>
      <HoverTooltip tipContent={tooltip} placement="bottom">
        <ButtonIcon {...buttonIconProps} ref={button} onClick={open}>
          <Icon size="medium" />
        </ButtonIcon>
      </HoverTooltip>
      <Menu
        open={isOpen}
        onClose={close}
        anchorEl={() => button.current}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'center' }}
        transformOrigin={{ vertical: 'top', horizontal: 'center' }}
        getContentAnchorEl={null}
        autoFocus
        trapFocus
        menuListProps={{ onClick: close }}
        {...menuProps}
      >
        {children}
      </Menu>
    </>
  );
}
