import { Blockquote, Code, createRecipeContext, Heading, type HTMLChakraProps, Link } from '@chakra-ui/react';
import { Example } from '../../Example';
import { InteractionStates } from '../../InteractionStates';
import type { Section } from '../../section';

const ShimmerBox = createRecipeContext({ key: 'shimmerBox' }).withContext<
  HTMLDivElement,
  HTMLChakraProps<'div'>
>('div');

export const section: Section = {
  title: 'Text',
  group: 'System components',
  Component: () => (
    <>
      <Example title="Headings">
        {(['lg', 'md', 'sm', 'xs'] as const).map((size) => (
          <Heading key={size} size={size}>
            Size {size}
          </Heading>
        ))}
      </Example>
      <Example title="Links">
        <InteractionStates>{(state) => <Link href="#system-text">{state}</Link>}</InteractionStates>
        <Link href="#system-text" variant="underline">
          Always underlined
        </Link>
      </Example>
      <Example title="Code">
        <Code>zeq status</Code>
        <Code size="md" variant="outline">
          7f1c-22ab
        </Code>
      </Example>
      <Example title="Quotations">
        {(['start', 'center', 'end'] as const).map((justify) => (
          <Blockquote.Root key={justify} justify={justify}>
            <Blockquote.Icon />
            <Blockquote.Content>Fewer passwords, fewer worries.</Blockquote.Content>
            <Blockquote.Caption>An engineer</Blockquote.Caption>
          </Blockquote.Root>
        ))}
      </Example>
      <Example title="In place of text that is still loading">
        <ShimmerBox height="5" width="xs" />
      </Example>
    </>
  ),
};
