export {
  Button,
  ButtonBorder,
  ButtonPrimary,
  type ButtonProps,
  ButtonSecondary,
  ButtonText,
  ButtonWarning,
  type LinkAttributes,
} from './Button';
export { ButtonIcon } from './ButtonIcon';
export { ButtonLink } from './ButtonLink';
export { ButtonSelect } from './ButtonSelect';
export type { ButtonFill, ButtonIntent } from './buttonPalette';
