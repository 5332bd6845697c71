import { Button } from '@chakra-ui/react';
import { CloseButton } from '#design/system/components/CloseButton';
import { Example } from '../../Example';
import { InteractionStates } from '../../InteractionStates';
import type { Section } from '../../section';

const variants = ['solid', 'subtle', 'outline', 'ghost'] as const;
const sizes = ['sm', 'md', 'lg'] as const;

export const section: Section = {
  title: 'Buttons',
  group: 'System components',
  Component: () => (
    <>
      {variants.map((variant) => (
        <Example key={variant} title={`Variant "${variant}"`}>
          <InteractionStates>{(state) => <Button variant={variant}>{state}</Button>}</InteractionStates>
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
