/*
 * Lists the tokens of the package's theme system: text styles, animations and scales. The names of
 * the first two come from the token objects themselves, so new ones appear by themselves, while
 * the scales are named by hand in `scales`. `Scale` then asks `themeSystem` for the entries of one
 * of them.
 */
import { chakra } from '@chakra-ui/react';
import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { themeSystem } from '#design/system/themeSystem';
import { animations } from '#design/system/tokens/motion';
import { textStyles } from '#design/system/tokens/type';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

/**
 * Each name is both a heading and the first part of a token's name, so it must match a category of
 * the theme system exactly. The order is the order on the page.
 */
const scales = [
  'spacing',
  'sizes',
  'radii',
  'borders',
  'shadows',
  'blurs',
  'aspectRatios',
  'fontSizes',
  'fontWeights',
  'lineHeights',
  'letterSpacings',
  'durations',
  'easings',
  'zIndex',
  'cursor',
] as const;

function Scale({ name }: { name: (typeof scales)[number] }) {
  // Keys with a leading minus, such as `-4` beside `4`, are left out as mirror images. The rest
  // are joined with the scale's name, so `4` in `spacing` is looked up as `spacing.4`.
  // `originalValue` is the value as it was defined, not a reference to a CSS variable; a token
  // that isn't found leaves its value blank.
  return themeSystem.query.tokens
    .list(name)
    .filter((key) => !key.startsWith('-'))
    .map((key) => (
      <Flex key={key} gap={2} alignItems="baseline">
        <Text typography="body3">{key}</Text>
        <Text typography="body4" mono color="text.muted">
          {themeSystem.tokens.getByName(`${name}.${key}`)?.originalValue}
        </Text>
      </Flex>
    ));
}

function Tokens() {
  // The samples apply each name as a `textStyle` or an `animation`, so what you see is the token
  // at work and not a description of it.
  return (
    <>
      <Example
        title="Text styles"
        note="These tokens serve the package's own components and their recipes. All other widgets use the scales of the theme, which look alike and differ."
      >
        {Object.keys(textStyles).map((name) => (
          <chakra.span key={name} textStyle={name}>
            {name}
          </chakra.span>
        ))}
      </Example>
      <Example title="Animations">
        {Object.keys(animations).map((name) => (
          <Box key={name} p={3}>
            <chakra.div boxSize="6" marginInline="auto" borderRadius="sm" bg="brand" animation={name} />
            <Text typography="body3" textAlign="center" mt={3}>
              {name}
            </Text>
          </Box>
        ))}
      </Example>
      <Example title="Scales">
        {scales.map((name) => (
          <Flex key={name} width="100%" py={1} gap={3}>
            <Box width={112} flex="none">
              <Text typography="body3" bold>
                {name}
              </Text>
            </Box>
            <Flex flex={1} flexWrap="wrap" columnGap={3}>
              <Scale name={name} />
            </Flex>
          </Flex>
        ))}
      </Example>
    </>
  );
}

export const section: Section = { title: 'Tokens', group: 'Package components', Component: Tokens };
