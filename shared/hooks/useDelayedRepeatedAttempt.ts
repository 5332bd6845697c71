import { useEffect, useState } from 'react';
import type { Attempt } from '#shared/libs/attempt';

/** Keeps the last success on screen while the operation runs again, unless that takes longer than the delay. */
export function useDelayedRepeatedAttempt<Data>(attempt: Attempt<Data>, delayMs = 400): Attempt<Data> {
  const [shown, setShown] = useState(attempt);
  const isRepeated = shown.status === 'success' && attempt.status === 'processing';
  if (!isRepeated && shown !== attempt) setShown(attempt);

  useEffect(() => {
    if (!isRepeated) return;
    const timer = setTimeout(() => setShown(attempt), delayMs);
    return () => clearTimeout(timer);
  }, [isRepeated, attempt, delayMs]);
  return shown;
}
