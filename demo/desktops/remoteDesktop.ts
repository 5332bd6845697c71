import type { ClientScreenSpec } from '#gen/varnek/desktop/v1/screen';
import type { Payload } from './rimobFrames';
import type { SharedDirectory } from './sharedDirectory';

/** A desktop as the daemon deals with it. */
export type RemoteDesktop = {
  /** Takes what the application sends. */
  receive(payload: Payload): void;
  close(): void;
};

/** The way from a desktop to the application that shows it. */
export type DesktopConnection = {
  name: string;
  login: string;
  /** What the application shows it on, at first. */
  screen: ClientScreenSpec;
  /** The directories that the user has picked, by the id under which the application announces them. */
  directories: ReadonlyMap<number, SharedDirectory>;
  /** Settles when the application takes more. */
  send(payload: Payload): Promise<void>;
  /** Ends the session, well or with an error. */
  end(error?: unknown): void;
};
