import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { H1, H2, H3, P1, P2, P3, Subtitle2, Text } from '#design/Text';
import { theme } from '#design/theme';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Typography',
  group: 'Foundations',
  Component: () => (
    <>
      <Example title="Presets" note={'For a text that only has to look different: <Text typography="h3">.'}>
        <Presets />
      </Example>
      <Example
        title="Switches"
        note="Each wins over the preset; an explicit fontSize, fontWeight or lineHeight wins over both."
      >
        <Text bold>bold</Text>
        <Text italic>italic</Text>
        <Text caps>caps</Text>
        <Text mono>mono</Text>
        <Text fontWeight="medium">fontWeight="medium"</Text>
        <Text fontSize={7}>fontSize={'{7}'}</Text>
        <Box width={160}>
          <Text whiteSpace="nowrap">A line that doesn't fit is cut</Text>
        </Box>
        <Box width={160}>
          <Text breakAll>breakAll:0123456789abcdef0123456789</Text>
        </Box>
      </Example>
      <Example
        title="Headings and paragraphs"
        note="Headings carry the structure of a page. A paragraph keeps its distance from the one before it."
      >
        <Box maxWidth={560}>
          <H1>H1, the title of a page</H1>
          <H2 mt={3}>H2, the title of a dialog</H2>
          <H3 mt={3}>H3, the title of a step</H3>
          <Subtitle2 color="text.slightlyMuted">Subtitle2 is for text below a title.</Subtitle2>
          <P1>P1 is for text that is read at length, such as the welcome of a new user.</P1>
          <P2>P2 is the text of most dialogs and panels, and the size of everything that sets none.</P2>
          <P3>P3 is for what may be overlooked.</P3>
        </Box>
      </Example>
      <Example title="Weights">
        {Object.entries(theme.fontWeights).map(([name, weight]) => (
          <Text key={name} fontSize={7} fontWeight={name} mr={3}>
            {name} {weight}
          </Text>
        ))}
      </Example>
    </>
  ),
};

type Preset = keyof typeof theme.typography;

function Presets() {
  return (Object.keys(theme.typography) as Preset[]).map((preset) => {
    const { fontSize, fontWeight, lineHeight } = theme.typography[preset];
    return (
      <Flex key={preset} width="100%" alignItems="baseline" gap={3}>
        <Box width={104} flex="none">
          <Text typography="body3" color="text.muted" mono>
            {preset}
          </Text>
        </Box>
        <Box flex={1} minWidth={0}>
          <Text typography={preset} whiteSpace="nowrap">
            Connect to every server you may reach
          </Text>
        </Box>
        <Text typography="body4" color="text.muted" mono whiteSpace="nowrap">
          {fontSize} / {lineHeight}, {fontWeight}
        </Text>
      </Flex>
    );
  });
}
