import { findSignOnUser, LoginError } from '../profiles/login';
import type { RootCluster, User } from '../world/model';
import { profileNameOf } from '../world/world';

type Waiting = { cluster: RootCluster; finish: (user: User) => void; refuse: (error: Error) => void };

/**
 * The logins through a sign-on provider that wait for the user. A browser would finish them; here
 * `zeq demo sign-on` does.
 */
export class SignOns {
  readonly #waiting = new Set<Waiting>();

  async wait(cluster: RootCluster, signal: AbortSignal): Promise<User> {
    const { promise, resolve, reject } = withResolvers<User>();
    const waiting = { cluster, finish: resolve, refuse: reject };
    this.#waiting.add(waiting);
    signal.addEventListener('abort', () => reject(signal.reason));
    try {
      return await promise;
    } finally {
      this.#waiting.delete(waiting);
    }
  }

  /** Finishes every waiting login, as the given user or as the first one that the provider knows. */
  finish(userName?: string): string[] {
    return this.#forEach((waiting) => waiting.finish(findSignOnUser(waiting.cluster, userName)));
  }

  refuse(): string[] {
    return this.#forEach((waiting) =>
      waiting.refuse(new LoginError('The sign-on provider refused the login.')),
    );
  }

  #forEach(settle: (waiting: Waiting) => void): string[] {
    if (this.#waiting.size === 0) throw new LoginError('No login waits for a sign-on provider.');
    return [...this.#waiting].map((waiting) => {
      settle(waiting);
      return profileNameOf(waiting.cluster);
    });
  }
}

function withResolvers<T>() {
  let resolve: (value: T) => void = () => {};
  let reject: (reason: unknown) => void = () => {};
  const promise = new Promise<T>((onResolve, onReject) => {
    resolve = onResolve;
    reject = onReject;
  });
  return { promise, resolve, reject };
}
