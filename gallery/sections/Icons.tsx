import { Flex } from '#design/Flex';
import * as icons from '#design/Icon';
import { Stack } from '#design/Stack';
import { SVGIcon, VarnekGearIcon } from '#design/SVGIcon';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

const { Icon: _, ...glyphs } = icons;

export const section: Section = {
  title: 'Glyphs',
  group: 'Icons',
  Component: () => (
    <>
      <Example
        title="All glyphs"
        note="A glyph is drawn in the colour of the text around it, 24 pixels wide."
      >
        {Object.entries(glyphs).map(([name, Glyph]) => (
          <Stack key={name} width={112} alignItems="center">
            <Glyph />
            <Text typography="body4" color="text.slightlyMuted">
              {name}
            </Text>
          </Stack>
        ))}
      </Example>
      <Example title="Sizes and colours">
        <icons.Cog size="small" />
        <icons.Cog size="medium" />
        <icons.Cog size="large" />
        <icons.Cog size="extra-large" />
        <icons.Cog size={48} />
        <icons.CircleCheck color="success.main" />
        <icons.Warning color="warning.main" />
        <icons.CircleCross color="error.main" />
        <icons.Info color="text.muted" />
        <Flex color="brand" gap={2}>
          <icons.Server /> <Text>in the colour of its surroundings</Text>
        </Flex>
      </Example>
      <Example title="Vector images">
        <VarnekGearIcon />
        <VarnekGearIcon size={32} />
        <SVGIcon size={32}>
          <circle cx={10} cy={10} r={8} />
        </SVGIcon>
      </Example>
    </>
  ),
};
