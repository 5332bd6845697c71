/** Whether the page that is loaded now can take what the user asked for outside the window. */
export class PageReadiness {
  private wait = createWait();
  /** Of any page since the application was started, or since one has crashed. */
  hasBeenReady = false;

  /** Settles once the interface has started; fails when it can't any more. */
  whenReady(): Promise<void> {
    return this.wait.promise;
  }

  signal({ success }: { success: boolean }): void {
    if (!success) return this.fail('Encountered an error while initializing frontend app');
    this.hasBeenReady = true;
    this.wait.resolve();
  }

  fail(message: string): void {
    this.wait.reject(new Error(message));
  }

  /** The next page counts from now on, also for those who still wait for the last one. */
  restart(): void {
    const last = this.wait;
    this.wait = createWait();
    this.wait.promise.then(last.resolve, last.reject);
  }
}

function createWait() {
  let resolve = () => {};
  let reject = (_error: Error) => {};
  const promise = new Promise<void>((onReady, onFailure) => {
    resolve = onReady;
    reject = onFailure;
  });
  // A failure that nobody waits for concerns nobody.
  promise.catch(() => {});
  return { promise, resolve, reject };
}
