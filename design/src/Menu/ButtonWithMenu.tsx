import type { ReactNode } from 'react';
import type { ButtonProps } from '../Button';
import { Flex } from '../Flex';
import type { Glyph } from '../Icon';
import { MainButton, MoreActionsButton } from './MoreActionsButton';

interface ButtonWithMenuProps extends Omit<ButtonProps, 'children'> {
  text: ReactNode;
  MenuIcon?: Glyph;
  /** Of the button that opens the menu, for those who don't see what it stands beside. */
  menuLabel?: string;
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
  MenuIcon,
  menuLabel,
  size = 'medium',
  width,
  buttonWidth,
  children,
  ...mainButton
}: ButtonWithMenuProps) {
  return (
    <Flex width={width}>
      <MainButton size={size} width={width === undefined ? buttonWidth : '100%'} {...mainButton}>
        {text}
      </MainButton>
      <MoreActionsButton label={menuLabel} size={size} MenuIcon={MenuIcon}>
        {children}
      </MoreActionsButton>
    </Flex>
  );
}
