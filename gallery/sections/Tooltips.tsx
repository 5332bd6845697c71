import { Box } from '#design/Box';
import { ButtonBorder } from '#design/Button';
import { Flex } from '#design/Flex';
import { Input } from '#design/Input';
import { Link } from '#design/Link';
import { Text } from '#design/Text';
import { HoverTooltip, IconHelp, IconTooltip } from '#design/Tooltip';
import { Example } from '../Example';
import type { Section } from '../section';

const sides = ['top', 'right', 'bottom', 'left'] as const;

export const section: Section = {
  title: 'Tooltips',
  group: 'Floating widgets',
  Component: () => (
    <>
      <Example title="Of a widget" note="Flips to the other side, or slides, where there is no room for it.">
        {sides.map((side) => (
          <HoverTooltip key={side} placement={side} tipContent={`Lies at the ${side}`}>
            <ButtonBorder>{side}</ButtonBorder>
          </HoverTooltip>
        ))}
        <HoverTooltip tipContent="Took its time" delay={{ open: 500, close: 0 }}>
          <ButtonBorder>After half a second</ButtonBorder>
        </HoverTooltip>
        <HoverTooltip tipContent="Ask for access first">
          <ButtonBorder disabled>Disabled</ButtonBorder>
        </HoverTooltip>
      </Example>
      <Example title="Of a text that is cut off">
        {['db.example', 'payments-database-1.north.example'].map((name) => (
          <Box key={name} width={160}>
            <HoverTooltip tipContent={name} showOnlyOnOverflow>
              <Text whiteSpace="nowrap">{name}</Text>
            </HoverTooltip>
          </Box>
        ))}
      </Example>
      <Example title="Of a glyph">
        {sides.map((side) => (
          <Flex key={side} alignItems="center" gap={1}>
            {side}
            <IconTooltip position={side}>Says more about the text before it.</IconTooltip>
          </Flex>
        ))}
        <Flex alignItems="center" gap={1}>
          stays open
          <IconTooltip kind="warning" sticky>
            Its <Link href="#tooltips">link</Link> can be reached.
          </IconTooltip>
        </Flex>
        <Flex alignItems="center" gap={1}>
          opens with a click
          <IconTooltip kind="error" trigger="click">
            Closes with the next click.
          </IconTooltip>
        </Flex>
        <Flex alignItems="center" gap={1}>
          stays while you write
          <IconHelp>
            Its <Link href="#tooltips">examples</Link> can be reached.
          </IconHelp>
          <Input size="small" placeholder="Query" />
        </Flex>
        <Flex alignItems="center" gap={1}>
          muted
          <IconTooltip muteIconColor>For a glyph that shouldn't catch the eye.</IconTooltip>
        </Flex>
      </Example>
    </>
  ),
};
