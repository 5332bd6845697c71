import type { ReactNode } from 'react';
import { Flex } from '#design/Flex';
import type { Glyph } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const IconBox = styledWith('div')({ display: 'flex', alignItems: 'center', flex: 'none', height: 24 });

const Content = styledWith('div')({
  display: 'flex',
  flexDirection: 'column',
  flex: '1 1 0',
  gap: theme.space[1],
  minWidth: 0,
});

type IconAndContentProps = {
  Icon: Glyph;
  iconColor: string;
  iconOpacity?: number;
  children: ReactNode;
};

export function IconAndContent({ Icon, iconColor, iconOpacity = 1, children }: IconAndContentProps) {
  return (
    <Flex alignItems="flex-start" gap={2}>
      <IconBox style={{ opacity: iconOpacity }}>
        <Icon size="medium" color={iconColor} />
      </IconBox>
      <Content>{children}</Content>
    </Flex>
  );
}
