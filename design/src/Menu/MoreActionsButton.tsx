import { type ReactNode, useRef, useState } from 'react';
import { ButtonBorder, type ButtonProps } from '../Button';
import { type Glyph, MoreVert } from '../Icon';
import { space, styledWith } from '../styleProps';
import { Menu } from './Menu';

/** The left part of a split button. */
export const MainButton = styledWith(ButtonBorder)({ borderTopRightRadius: 0, borderBottomRightRadius: 0 });

const MenuButton = styledWith(
  ButtonBorder,
  space,
)({ borderLeft: 'none', borderTopLeftRadius: 0, borderBottomLeftRadius: 0 });

interface MoreActionsButtonProps {
  size?: ButtonProps['size'];
  MenuIcon?: Glyph;
  /** The entries of the menu. */
  children?: ReactNode;
}

/** The right part of a split button: it opens a menu, which any click in it closes. */
export function MoreActionsButton({ size, MenuIcon = MoreVert, children }: MoreActionsButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <MenuButton ref={button} size={size} px={1} title="Open menu" onClick={() => setIsOpen(true)}>
        <MenuIcon size={size} color="text.slightlyMuted" />
      </MenuButton>
      <Menu
        open={isOpen}
        onClose={close}
        anchorEl={() => button.current}
        getContentAnchorEl={null}
        trapFocus
        menuListProps={{ onClick: close }}
      >
        {children}
      </Menu>
    </>
  );
}
