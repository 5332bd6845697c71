import * as formats from '#design/datetime';
import { makeLabelTag } from '#design/makeLabelTag';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

const date = new Date(2025, 2, 3, 9, 5, 7);

const texts = Object.entries(formats).flatMap(([name, display]) =>
  typeof display === 'function' ? [{ name, text: display(date) }] : [],
);

export const section: Section = {
  title: 'Dates and labels',
  group: 'Layout and text',
  Component: () => (
    <>
      <Example title="Dates" note="Some follow the language of the system.">
        <Stack gap={0}>
          {texts.map(({ name, text }) => (
            <Text key={name}>{text}</Text>
          ))}
        </Stack>
        <Stack gap={0}>
          {texts.map(({ name }) => (
            <Text key={name} mono color="text.muted">
              {name}
            </Text>
          ))}
        </Stack>
      </Example>
      <Example title="Labels">
        <Text>{makeLabelTag({ name: 'env', value: 'prod' })}</Text>
      </Example>
    </>
  ),
};
