/*
 * Shows the package's buttons in one example for each variant, then the sizes of `Button` and
 * `CloseButton` side by side. The states come from `interactionStates`, whose marks are spread
 * onto real buttons.
 */
import { Button } from '@chakra-ui/react';
import { CloseButton } from '#design/system/components/CloseButton';
import { Example } from '../Example';
import type { Section } from '../section';
import { interactionStates } from './interactionStates';

const variants = ['solid', 'subtle', 'outline', 'ghost'] as const;
const sizes = ['sm', 'md', 'lg'] as const;

export const section: Section = {
  title: 'Package buttons',
  group: 'Package components',
  // Disabled is a real prop and not a mark, so it stands apart from the mapped states. The two
  // size lists may share keys because each `map` makes its own array of children.
  Component: () => (
    <>
      {variants.map((variant) => (
        <Example key={variant} title={`Variant "${variant}"`}>
          {interactionStates.map(({ name, marks }) => (
            <Button key={name} variant={variant} {...marks}>
              {name}
            </Button>
          ))}
          <Button variant={variant} disabled>
            Disabled
          </Button>
        </Example>
      ))}
      <Example title="Sizes">
        {sizes.map((size) => (
          <Button key={size} size={size}>
            Size {size}
          </Button>
        ))}
        {sizes.map((size) => (
          <CloseButton key={size} size={size} />
        ))}
      </Example>
    </>
  ),
};
