import type { ReactNode } from 'react';
import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Layout',
  group: 'Layout and text',
  Component: () => (
    <>
      <Example title="Flex" note="A row that doesn't wrap and has no gap, unless it is told otherwise.">
        <Frame>
          <Flex gap={2}>
            <Block>gap</Block>
            <Block>=</Block>
            <Block>2</Block>
          </Flex>
        </Frame>
        <Frame>
          <Flex justifyContent="space-between">
            <Block>space</Block>
            <Block>between</Block>
          </Flex>
        </Frame>
        <Frame>
          <Flex fullWidth gap={1}>
            <Block>fullWidth</Block>
            <Block>children share it</Block>
          </Flex>
        </Frame>
      </Example>
      <Example
        title="Stack"
        note={'A column. A child with mt="auto" moves itself and all that follow to the far end.'}
      >
        <Frame>
          <Stack height={176}>
            <Block>even gaps</Block>
            <Block>of 4 px</Block>
          </Stack>
        </Frame>
        <Frame>
          <Stack height={176} gap={2} alignItems="stretch">
            <Block>top</Block>
            <Block>top</Block>
            <Box mt="auto">
              <Block>bottom</Block>
            </Box>
          </Stack>
        </Frame>
      </Example>
      <Example
        title="By window width"
        note="Any style property takes a value per width: {{ _: 'column', 900: 'row' }}. Make the window narrow."
      >
        <Flex flexDirection={{ _: 'column', 900: 'row' }} gap={{ _: 1, 900: 4 }}>
          <Block>a column up to 900 px</Block>
          <Block>and a row from there on</Block>
        </Flex>
      </Example>
    </>
  ),
};

function Block({ children }: { children: ReactNode }) {
  return (
    <Box px={3} py={2} bg="interactive.tonal.primary.1" borderRadius={2}>
      <Text typography="body3">{children}</Text>
    </Box>
  );
}

function Frame({ children }: { children: ReactNode }) {
  return (
    <Box flex={1} minWidth={200} p={2} border={1} borderColor="interactive.tonal.neutral.1" borderRadius={2}>
      {children}
    </Box>
  );
}
