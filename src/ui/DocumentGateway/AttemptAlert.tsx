import type { ReactNode } from 'react';
import { Danger } from '#design/Alert';
import type { Attempt } from '#shared/libs/attempt';

type AttemptAlertProps = { attempt: Attempt<unknown>; children: ReactNode };

/** Says what could not be done, and why, until the next try. */
export function AttemptAlert({ attempt, children }: AttemptAlertProps) {
  if (attempt.status !== 'error') return null;
  return (
    <Danger mb={0} width="100%" details={attempt.statusText}>
      {children}
    </Danger>
  );
}
