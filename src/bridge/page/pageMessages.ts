import { AbortError } from '#common/error';
import type { SerializedError } from '#common/serializedError';
import type { Link } from '../link/link';
import type { Calls, FromPage, Notices, Pushes } from '../link/messages';

/** The page's end of the messages: calls, notices, and the listeners of pushes. */
export class PageMessages {
  private readonly listeners = new Map<string, Set<(args: unknown) => void>>();

  constructor(private readonly link: Link<FromPage>) {}

  /**
   * Fails with the main process's error as the record that crossed, but for a cancellation: that becomes a real
   * abort error, so that every screen stays silent about it.
   */
  async call<Name extends keyof Calls>(
    name: Name,
    ...args: Parameters<Calls[Name]>
  ): Promise<ReturnType<Calls[Name]>> {
    try {
      return await this.link.call(name, args[0]);
    } catch (error) {
      const { name: errorName, message } = error as SerializedError;
      throw errorName === 'AbortError' ? new AbortError(message) : error;
    }
  }

  notify<Name extends keyof Notices>(name: Name, args: Notices[Name]): void {
    this.link.notify(name, args);
  }

  subscribe<Name extends keyof Pushes>(
    name: Name,
    listener: (args: Pushes[Name]) => void,
  ): { cleanup: () => void } {
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners);
    const notify = (args: unknown) => listener(args as Pushes[Name]);
    listeners.add(notify);
    return { cleanup: () => listeners.delete(notify) };
  }

  /** Takes in a push from the link. */
  receive(name: string, args: unknown): void {
    for (const listener of [...(this.listeners.get(name) ?? [])]) listener(args);
  }
}
