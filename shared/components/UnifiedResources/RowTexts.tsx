import type { ComponentProps } from 'react';
import { Flex } from '#design/Flex';
import type { Glyph } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { HoverTooltip } from '#design/Tooltip';
import { theme } from '#design/theme';
import { CopyButton } from '#shared/components/CopyButton';
import { SingleLineBox } from './SingleLineBox';

const { colors, typography } = theme;

const Line = styledWith(SingleLineBox)({ ...typography.body2, color: colors.text.muted });
const TypeLine = styledWith(Line)({ color: colors.text.slightlyMuted });
const NameLine = styledWith(SingleLineBox)({ ...typography.body1, fontSize: 14, lineHeight: '20px' });
const DescriptionLine = styledWith(SingleLineBox)({
  ...typography.body3,
  lineHeight: '16px',
  color: colors.text.muted,
});

interface RowTextProps extends ComponentProps<typeof Line> {
  children: string;
}

/** A muted text that shows as a whole under the pointer when it is cut. */
export function RowText({ children, ...line }: RowTextProps) {
  return (
    <HoverTooltip tipContent={children} showOnlyOnOverflow>
      <Line {...line}>{children}</Line>
    </HoverTooltip>
  );
}

interface RowNameProps {
  name: string;
  description?: string;
  hovered: boolean;
}

export function RowName({ name, description, hovered }: RowNameProps) {
  return (
    <Flex gap={1} alignItems="flex-start" minWidth={0} style={{ gridArea: 'name' }}>
      <div style={{ minWidth: 0 }}>
        <HoverTooltip tipContent={name} showOnlyOnOverflow>
          <NameLine>{name}</NameLine>
        </HoverTooltip>
        {description && (
          <HoverTooltip tipContent={description} showOnlyOnOverflow>
            <DescriptionLine>{description}</DescriptionLine>
          </HoverTooltip>
        )}
      </div>
      {hovered && <CopyButton value={name} />}
    </Flex>
  );
}

export function RowType({ Icon, type }: { Icon: Glyph; type?: string }) {
  return (
    <Flex gap={1} alignItems="center" minWidth={0} style={{ gridArea: 'type' }}>
      <Icon size={18} />
      {type && (
        <HoverTooltip tipContent={type} showOnlyOnOverflow>
          <TypeLine>{type}</TypeLine>
        </HoverTooltip>
      )}
    </Flex>
  );
}
