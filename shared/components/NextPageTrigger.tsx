import type { CSSProperties } from 'react';
import { useInfiniteScroll } from '#shared/hooks/useInfiniteScroll';
import { useStableCallback } from '#shared/hooks/useStableCallback';
import type { FetchAttempt } from '#shared/libs/keyBasedPagination';

interface NextPageTriggerProps {
  attempt: FetchAttempt;
  fetch(): void;
}

/** Before the first page any part of the list will do, which may still show what was listed before. */
const wholeList: CSSProperties = { position: 'absolute', inset: 0, pointerEvents: 'none' };

/** Stands at the end of a list, unseen, and asks for one page after another as long as it is in sight. */
export function NextPageTrigger({ attempt, fetch }: NextPageTriggerProps) {
  const { setTrigger } = useInfiniteScroll({ fetch: useStableCallback(() => fetch()) });
  // Only a new element is looked at again, although it may not have moved.
  return <div key={attempt.status} ref={setTrigger} style={attempt.status === '' ? wholeList : undefined} />;
}
