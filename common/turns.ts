/** Carries out one step after another, also after one that failed. */
export class Turns {
  private last: Promise<unknown> = Promise.resolve();

  /** Settles as the step does. */
  take<Result>(step: () => Promise<Result>): Promise<Result> {
    const turn = this.last.then(step);
    this.last = turn.catch(() => {});
    return turn;
  }

  /** Settles when every step that was asked for until now has ended. */
  async whenDone(): Promise<void> {
    await this.last;
  }
}
