import type { ReactNode } from 'react';
import { Danger } from '#design/Alert';
import type { Attempt } from '#shared/libs/attempt';

type AttemptAlertProps = { attempt: Attempt<unknown>; children: ReactNode };

/** Shows what has failed, and why, until the next attempt. */
export function AttemptAlert({ attempt, children }: AttemptAlertProps) {
  if (attempt.status !== 'error') return null;
  return (
    <Danger mb={0} width="100%" details={attempt.statusText}>
      {children}
    </Danger>
  );
}
