import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Key } from '#design/Icon';
import { Status, StatusDot, StatusIcon, type StatusKind, type StatusVariant } from '#design/Status';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

const kinds: StatusKind[] = ['success', 'warning', 'info', 'danger', 'neutral', 'primary'];
const variants: StatusVariant[] = ['filled-tonal', 'filled', 'filled-subtle', 'border'];

export const section: Section = {
  title: 'Status',
  group: 'Messages and status',
  Component: () => (
    <>
      {variants.map((variant) => (
        <Example key={variant} title={`Pills, ${variant}`}>
          {kinds.map((kind) => (
            <Status key={kind} kind={kind} variant={variant}>
              {kind}
            </Status>
          ))}
        </Example>
      ))}
      <Example title="Glyph and length">
        <Status kind="warning" icon={Key}>
          root
        </Status>
        <Status kind="success" variant="filled" icon={false}>
          without a glyph
        </Status>
        <Box width={160}>
          <Status kind="info">no wider than its container</Status>
        </Box>
      </Example>
      <Example title="Dots">
        {kinds.map((kind) => (
          <Flex key={kind} alignItems="center" gap={1}>
            <StatusDot kind={kind} />
            <Text typography="body3">{kind}</Text>
          </Flex>
        ))}
      </Example>
      <Example title="Icons" note={'The kind "primary" has none.'}>
        {kinds.map((kind) => (
          <StatusIcon key={kind} kind={kind} />
        ))}
        <StatusIcon kind="danger" color="text.muted" />
        <StatusIcon kind="danger" customIcon={Key} />
      </Example>
    </>
  ),
};
