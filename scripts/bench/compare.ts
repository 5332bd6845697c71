type Measure = (round: number) => number | Promise<number>;

/**
 * How many times as much one thing takes as another, which is as slow as the computer. They take turns, so that other
 * programs slow down both.
 */
export async function compare(rounds: number, measureOne: Measure, measureOther: Measure): Promise<number> {
  const values = [];
  const others = [];
  for (let round = 0; round < rounds; round++) {
    values.push(await measureOne(round));
    others.push(await measureOther(round));
  }
  return quickQuarter(values) / quickQuarter(others);
}

/** The time that a quarter of them stay below. Other programs only ever add to a time, and seldom to each. */
export function quickQuarter(times: readonly number[]): number {
  const time = times.toSorted((a, b) => a - b)[Math.floor(times.length / 4)];
  if (time === undefined) throw new Error('Nothing was measured.');
  return time;
}

/** In milliseconds. */
export async function time(action: () => unknown): Promise<number> {
  const startedAt = performance.now();
  await action();
  return performance.now() - startedAt;
}
