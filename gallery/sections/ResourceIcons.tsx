import { Flex } from '#design/Flex';
import { iconNames, ResourceIcon } from '#design/ResourceIcon';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Resource icons',
  group: 'Icons',
  Component: () => (
    <>
      <Example title="Sizes" note="With a size, the logo is in a square box with a margin, like a glyph.">
        <ResourceIcon name="postgres" size="small" />
        <ResourceIcon name="postgres" size="medium" />
        <ResourceIcon name="postgres" size="large" />
        <ResourceIcon name="postgres" size="extra-large" />
        <ResourceIcon name="postgres" size={45} />
        <ResourceIcon name="postgres" width={45} height={45} />
        <ResourceIcon name="postgres" width={45} height={45} opacity={0.5} />
      </Example>
      <Example title={`All ${iconNames.length} logos`} note="The small one is as large as in lists.">
        {iconNames.map((name) => (
          <Stack key={name} width={84} alignItems="stretch">
            <Flex gap={2} alignItems="center" justifyContent="center">
              <ResourceIcon name={name} width={36} height={36} />
              <ResourceIcon name={name} width={20} height={20} />
            </Flex>
            <Text
              typography="body4"
              color="text.slightlyMuted"
              textAlign="center"
              title={name}
              whiteSpace="nowrap"
            >
              {name}
            </Text>
          </Stack>
        ))}
      </Example>
    </>
  ),
};
