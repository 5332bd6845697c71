import type { ReactNode } from 'react';
import type { ButtonProps } from '#design/Button';
import { Flex } from '#design/Flex';
import { MainButton, MoreActionsButton } from '#design/Menu';
import { MenuLogin, type MenuLoginProps } from './MenuLogin';

interface MenuLoginWithActionMenuProps
  extends Pick<
    MenuLoginProps,
    'getLoginItems' | 'onSelect' | 'inputType' | 'placeholder' | 'buttonText' | 'aria-label'
  > {
  /** Of both buttons together. */
  width?: ButtonProps['width'];
  /** Of the menu of logins and its button, without a `width`. */
  menuWidth?: ButtonProps['width'];
  /** Of the button for further actions, for those who don't see what it stands beside. */
  menuLabel?: string;
  /** Of the same button. */
  size?: ButtonProps['size'];
  /** The entries of the second menu. */
  children?: ReactNode;
}

/** A button that asks as whom to connect, joined to a menu of further actions. */
export function MenuLoginWithActionMenu({
  width,
  menuWidth,
  menuLabel,
  size = 'medium',
  children,
  ...menuLogin
}: MenuLoginWithActionMenuProps) {
  return (
    <Flex width={width}>
      <MenuLogin
        ButtonComponent={MainButton}
        textTransform="none"
        width={width === undefined ? menuWidth : '100%'}
        alignButtonWidthToMenu
        {...menuLogin}
      />
      <MoreActionsButton label={menuLabel} size={size}>
        {children}
      </MoreActionsButton>
    </Flex>
  );
}
