/** Runs steps one after another, even after one has failed. */
export class Turns {
  private last: Promise<unknown> = Promise.resolve();

  /** Settles as the step does. */
  take<Result>(step: () => Promise<Result>): Promise<Result> {
    const turn = this.last.then(step);
    this.last = turn.catch(() => {});
    return turn;
  }

  /** Settles when all steps that were requested so far have ended. */
  async whenDone(): Promise<void> {
    await this.last;
  }
}
