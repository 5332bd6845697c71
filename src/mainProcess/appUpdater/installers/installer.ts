import type { AppUpdateInfo } from '#common/appUpdate';

/** An installer on this computer, and what is known of it. */
export type DownloadedUpdate = { filePath: string; update: AppUpdateInfo };

/** What the application does next: start anew in the new version, or end as the user wanted. */
export type NextStep = 'restart' | 'quit';

/** Replaces one kind of installation by a newer version. */
export interface Installer {
  /** On Windows the installer waits for the application to end, and starts it again by itself. */
  readonly startsApplication: boolean;
  /**
   * Settles when the application may end, and fails when nothing will be installed. Failures after which there was
   * another way are reported.
   */
  install(download: DownloadedUpdate, next: NextStep, report: (error: unknown) => void): Promise<void>;
}
