import type { ReactNode } from 'react';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';

const Texts = styledWith('div')({ display: 'flex', flexDirection: 'column', flex: '1 1 0', minWidth: 0 });

export function TitleAndSubtitle({ title, subtitle }: { title: string; subtitle?: ReactNode }) {
  return (
    <Texts>
      <Text typography="body2">{title}</Text>
      {typeof subtitle === 'string' ? (
        <Text typography="body3" color="text.muted">
          {subtitle}
        </Text>
      ) : (
        subtitle
      )}
    </Texts>
  );
}
