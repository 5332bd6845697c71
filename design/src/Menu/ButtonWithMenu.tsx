import { type ReactNode, useRef, useState } from 'react';
import { ButtonBorder, type ButtonProps } from '../Button';
import { Flex } from '../Flex';
import { type Glyph, MoreVert } from '../Icon';
import { space, styledWith } from '../styleProps';
import { Menu } from './Menu';

const MainButton = styledWith(ButtonBorder)({ borderTopRightRadius: 0, borderBottomRightRadius: 0 });

const MenuButton = styledWith(
  ButtonBorder,
  space,
)({ borderLeft: 'none', borderTopLeftRadius: 0, borderBottomLeftRadius: 0 });

interface ButtonWithMenuProps extends Omit<ButtonProps, 'children'> {
  text: ReactNode;
  MenuIcon?: Glyph;
  /** Of the whole widget. */
  width?: ButtonProps['width'];
  /** Of the main button, for a widget without a width. */
  buttonWidth?: ButtonProps['width'];
  /** The entries of the menu. */
  children?: ReactNode;
}

/** A button for the likeliest action, joined to a menu of others. */
export function ButtonWithMenu({
  text,
  MenuIcon = MoreVert,
  size = 'medium',
  width,
  buttonWidth,
  children,
  ...mainButton
}: ButtonWithMenuProps) {
  const menuButton = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);

  return (
    <Flex width={width}>
      <MainButton size={size} width={width === undefined ? buttonWidth : '100%'} {...mainButton}>
        {text}
      </MainButton>
      <MenuButton ref={menuButton} size={size} px={1} title="Open menu" onClick={() => setIsOpen(true)}>
        <MenuIcon size={size} color="text.slightlyMuted" />
      </MenuButton>
      <Menu
        open={isOpen}
        onClose={close}
        anchorEl={() => menuButton.current}
        getContentAnchorEl={null}
        trapFocus
        menuListProps={{ onClick: close }}
      >
        {children}
      </Menu>
    </Flex>
  );
}
