/** Waits until every step has ended, and only then fails with the first failure among them. */
export async function settleAll(steps: Iterable<Promise<unknown>>): Promise<void> {
  const outcomes = await Promise.allSettled(steps);
  const failure = outcomes.find((outcome) => outcome.status === 'rejected');
  if (failure) throw failure.reason;
}
