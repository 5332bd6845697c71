import type { ComponentProps, ReactNode } from 'react';
import { Alert } from './Alert';
import { Card } from './Card';
import { color, size, space, styledWith } from './styleProps';
import { H1 } from './Text';
import { theme } from './theme';

const Frame = styledWith(
  Card,
  color,
  size,
  space,
)({
  width: 540,
  margin: `${theme.space[6]}px auto`,
  padding: theme.space[5],
  color: theme.colors.text.main,
});

interface CardErrorProps extends Omit<ComponentProps<typeof Frame>, 'children'> {
  header: ReactNode;
  message?: ReactNode;
  description?: ReactNode;
}

/** Takes the place of a page that can't be shown. */
export function CardError({ header, message, description, ...card }: CardErrorProps) {
  return (
    <Frame {...card}>
      <H1 textAlign="center" mb={4}>
        {header}
      </H1>
      {message && (
        <Alert mt={2} mb={4}>
          {message}
        </Alert>
      )}
      {description}
    </Frame>
  );
}

/** Reports a failure of the interface itself. */
export function Failed(props: Omit<CardErrorProps, 'header' | 'description'>) {
  return <CardError header="Internal Error" {...props} />;
}
