/*
 * Shows the package's headings, links, code, quotations and loading placeholder as one section.
 * Apart from the placeholder, which is bound to its recipe here, they are ready components that
 * differ by `size`, `variant` or `justify`.
 */
import { Blockquote, Code, createRecipeContext, Heading, type HTMLChakraProps, Link } from '@chakra-ui/react';
import { Example } from '../Example';
import type { Section } from '../section';

/**
 * Looks up the recipe by its key when it renders, so the theme has to know `shimmerBox`.
 */
const ShimmerBox = createRecipeContext({ key: 'shimmerBox' }).withContext<
  HTMLDivElement,
  HTMLChakraProps<'div'>
>('div');

export const section: Section = {
  title: 'Package text',
  group: 'Package components',
  // The placeholder has no text to give it a size, so its height and width are set by hand.
  Component: () => (
    <>
      <Example title="Headings">
        {(['lg', 'md', 'sm', 'xs'] as const).map((size) => (
          <Heading key={size} size={size}>
            Size {size}
          </Heading>
        ))}
      </Example>
      <Example title="Links and code">
        <Link href="#package-text">Plain link</Link>
        <Link href="#package-text" variant="underline">
          Underlined link
        </Link>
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
