import { space, styledWith } from '../styleProps';
import { theme } from '../theme';
import { Button, type ButtonProps } from './Button';

const { buttons, levels } = theme.colors;

const UnderlinedButton = styledWith(
  Button,
  space,
)({
  paddingInline: theme.space[2],
  background: 'none',
  color: buttons.link.default,
  fontWeight: theme.regular,
  textDecoration: 'underline',
  textTransform: 'none',
  '&:hover, &:focus': { background: levels.surface, boxShadow: 'none', color: buttons.link.hover },
  '&:active': { background: levels.surface, color: buttons.link.active },
});

/** A link with the height of a button. */
export function ButtonLink(props: ButtonProps) {
  return <UnderlinedButton as="a" {...props} />;
}
