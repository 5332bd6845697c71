import type { ReactNode } from 'react';
import { Alert, type AlertKind } from '#design/Alert';
import { Flex } from '#design/Flex';

interface SliderStepAlertProps {
  kind: AlertKind;
  details?: ReactNode;
  /** Shown in place of the details. */
  buttons?: ReactNode;
  /** Without it the alert can't be dismissed. */
  onDismiss?(): void;
  /** The title. */
  children: ReactNode;
}

/** An alert that suits the panel, which is narrow. */
export function SliderStepAlert({ kind, details, buttons, onDismiss, children }: SliderStepAlertProps) {
  return (
    <Alert
      kind={kind}
      mb={0}
      alignItems={buttons ? 'flex-start' : 'center'}
      dismissible={onDismiss !== undefined}
      onDismiss={onDismiss}
      details={
        buttons ? (
          <Flex gap={2} mt={2}>
            {buttons}
          </Flex>
        ) : (
          details
        )
      }
    >
      {children}
    </Alert>
  );
}
