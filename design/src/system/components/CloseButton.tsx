import { createRecipeContext, type HTMLChakraProps, type RecipeVariantProps } from '@chakra-ui/react';
import type { iconButton } from '../recipes/button';
import { XIcon } from './statusIcons';

type IconButtonProps = HTMLChakraProps<'button', RecipeVariantProps<typeof iconButton>>;

const IconButton = createRecipeContext({ key: 'iconButton' }).withContext<HTMLButtonElement, IconButtonProps>(
  'button',
  { defaultProps: { type: 'button' } },
);

type CloseButtonProps = Omit<IconButtonProps, 'children'>;

/** A button with a cross that closes the widget around it. In a dialog, wrap it in a `DialogCloseTrigger`. */
export function CloseButton(props: CloseButtonProps) {
  return (
    <IconButton size="sm" aria-label="Close" {...props}>
      <XIcon />
    </IconButton>
  );
}
