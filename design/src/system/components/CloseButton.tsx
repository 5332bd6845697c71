import { createRecipeContext, type HTMLChakraProps } from '@chakra-ui/react';
import { XIcon } from './statusIcons';

export type CloseButtonProps = Omit<HTMLChakraProps<'button'>, 'children'>;

const { withContext } = createRecipeContext({ key: 'iconButton' });

const IconButton = withContext<HTMLButtonElement, HTMLChakraProps<'button'>>('button', {
  defaultProps: { type: 'button' },
});

/** A cross that dismisses what it stands in; inside a dialog it needs a `DialogCloseTrigger` around it. */
export function CloseButton(props: CloseButtonProps) {
  return (
    <IconButton aria-label="Close" {...props}>
      <XIcon />
    </IconButton>
  );
}
