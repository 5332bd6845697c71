import { createRecipeContext, type HTMLChakraProps, type RecipeVariantProps } from '@chakra-ui/react';
import type { iconButton } from '../recipes/button';
import { XIcon } from './statusIcons';

type IconButtonProps = HTMLChakraProps<'button', RecipeVariantProps<typeof iconButton>>;

const IconButton = createRecipeContext({ key: 'iconButton' }).withContext<HTMLButtonElement, IconButtonProps>(
  'button',
  { defaultProps: { type: 'button' } },
);

type CloseButtonProps = Omit<IconButtonProps, 'children'>;

/** A cross that dismisses what it stands in; inside a dialog it needs a `DialogCloseTrigger` around it. */
export function CloseButton(props: CloseButtonProps) {
  return (
    <IconButton size="sm" aria-label="Close" {...props}>
      <XIcon />
    </IconButton>
  );
}
