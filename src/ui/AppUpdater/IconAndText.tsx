import type { ReactNode } from 'react';
import { Flex } from '#design/Flex';
import type { Glyph } from '#design/Icon';
import { P3 } from '#design/Text';

/** Something worth knowing about an update. */
export function IconAndText({ Icon, text }: { Icon: Glyph; text: ReactNode }) {
  return (
    <Flex gap={1}>
      <Icon size="small" color="text.muted" />
      <P3 color="text.muted" m={0} style={{ overflowWrap: 'anywhere' }}>
        {text}
      </P3>
    </Flex>
  );
}
