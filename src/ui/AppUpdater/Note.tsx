import type { ReactNode } from 'react';
import { Flex } from '#design/Flex';
import { Info } from '#design/Icon';
import { P3 } from '#design/Text';

/** Something worth knowing about an update. */
export function Note({ children }: { children: ReactNode }) {
  return (
    <Flex gap={1}>
      <Info size="small" color="text.muted" />
      <P3 color="text.muted" m={0} style={{ overflowWrap: 'anywhere' }}>
        {children}
      </P3>
    </Flex>
  );
}
