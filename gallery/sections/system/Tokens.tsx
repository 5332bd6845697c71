import { chakra } from '@chakra-ui/react';
import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { themeSystem } from '#design/system/themeSystem';
import { animations } from '#design/system/tokens/motion';
import { textStyles } from '#design/system/tokens/type';
import { Text } from '#design/Text';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Tokens',
  group: 'System components',
  Component: () => (
    <>
      <Example
        title="Text styles"
        note="These tokens serve the system components and their recipes. All other widgets use the scales of the theme, which look similar, but differ."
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
      <Example
        title="An overlay"
        note="alpha.50 to alpha.950 darken the light mode and lighten the dark one."
      >
        <Flex flex={1} borderRadius={2} overflow="hidden">
          {semanticTokens
            .list('colors')
            .flatMap((name) =>
              name.startsWith('alpha.') ? <chakra.div key={name} flex={1} height="7" bg={name} /> : [],
            )}
        </Flex>
      </Example>
      <Example title="Scales">
        {scales.map((name) => (
          <Row key={name} name={name} entries={getScale(name)} />
        ))}
      </Example>
      <Example title="By name alone">
        <Row name="animationStyles" entries={animationStyles.list().map((name) => [name])} />
        <Row name="layerStyles" entries={layerStyles.list().map((name) => [name])} />
        <Row name="keyframes" entries={keyframes.list().map((name) => [name])} />
      </Example>
    </>
  ),
};

const { animationStyles, keyframes, layerStyles, semanticTokens, tokens } = themeSystem.query;

const scales = [
  'spacing',
  'sizes',
  'radii',
  'borders',
  'shadows',
  'blurs',
  'aspectRatios',
  'fonts',
  'fontSizes',
  'fontWeights',
  'lineHeights',
  'letterSpacings',
  'durations',
  'easings',
  'zIndex',
  'cursor',
  'breakpoints',
] as const;

type Entry = readonly [name: string, value?: string];

function getScale(scale: (typeof scales)[number]): Entry[] {
  return [...tokens.list(scale), ...semanticTokens.list(scale)]
    .filter((name) => !/^(-|breakpoint-)/.test(name))
    .map((name) => [name, themeSystem.tokens.getByName(`${scale}.${name}`)?.originalValue]);
}

function Row({ name, entries }: { name: string; entries: Entry[] }) {
  return (
    <Flex width="100%" py={1} gap={3}>
      <Box width={112} flex="none">
        <Text typography="body3" bold>
          {name}
        </Text>
      </Box>
      <Flex flex={1} flexWrap="wrap" columnGap={3}>
        {entries.map(([key, value]) => (
          <Flex key={key} gap={2} alignItems="baseline">
            <Box flex="none">
              <Text typography="body3">{key}</Text>
            </Box>
            <Text typography="body4" mono color="text.muted">
              {value}
            </Text>
          </Flex>
        ))}
      </Flex>
    </Flex>
  );
}
