import { AbortError } from '#common/error';
import type { LogSink } from '#common/logger';
import { Identifiers } from './identifiers';
import type { SharedDirectoryAccess } from './sharedDirectoryAccess';

/** A directory as the desktop knows it. */
export type SharedDirectory = { name: string; id: number };

/** Lets the user pick a directory, and fails if there is none in the end. */
export type SelectSharedDirectory = (id: number) => Promise<SharedDirectoryAccess>;

/** The directories that one connection shares, and their ids. */
export class SharedDirectoryManager {
  private readonly deviceId: Identifiers;
  private sharedDirectories = new Map<number, SharedDirectoryAccess>();

  constructor(
    private readonly selectSharedDirectory: SelectSharedDirectory,
    private readonly logger: LogSink,
    private readonly maxDirectories: number,
  ) {
    this.deviceId = new Identifiers(2, 2 + 2 * maxDirectories);
  }

  async shareDirectory(): Promise<SharedDirectory> {
    const { sharedDirectories } = this;
    if (sharedDirectories.size >= this.maxDirectories) {
      throw new Error('Maximum allowed shared directories reached');
    }
    const id = this.deviceId.acquire();
    if (id === undefined) throw new Error('Error acquiring identifier for shared directory');

    // The ids start anew with each connection, and this one may name another directory by then.
    const isOfEarlierConnection = () => sharedDirectories !== this.sharedDirectories;
    let directory: SharedDirectoryAccess;
    try {
      directory = await this.selectSharedDirectory(id);
    } catch (error) {
      if (!isOfEarlierConnection()) this.deviceId.release(id);
      throw error;
    }
    if (isOfEarlierConnection()) throw new AbortError('The directory was picked for an earlier connection.');

    const name = directory.getDirectoryName();
    sharedDirectories.set(id, directory);
    this.logger.info(`Sharing directory '${name}' with device id '${id}'`);
    return { name, id };
  }

  unshareDirectory(id: number): void {
    const wasShared = this.sharedDirectories.delete(id);
    const wasLeased = this.deviceId.release(id);
    if (!wasShared || !wasLeased) this.logger.warn(`Attempted to unshare invalid directory id: ${id}`);
  }

  listSharedDirectories(): SharedDirectory[] {
    return Array.from(this.sharedDirectories, ([id, directory]) => ({
      name: directory.getDirectoryName(),
      id,
    }));
  }

  getSharedDirectory(id: number): SharedDirectoryAccess | undefined {
    const directory = this.sharedDirectories.get(id);
    if (!directory) this.logger.warn(`Attempted to get an invalid directory id: ${id}`);
    return directory;
  }

  /** Forgets everything, for a new connection. */
  reset(): void {
    this.sharedDirectories = new Map();
    this.deviceId.reset();
  }
}
