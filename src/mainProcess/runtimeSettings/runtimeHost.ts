import type { Platform } from '#common/runtimeSettings';

/** The application's name, its version, and where it is installed. */
export type AppFacts = {
  name: string;
  version: string;
  /** False when the application runs from its sources. */
  isPackaged: boolean;
  /** The application's own executable. */
  executablePath: string;
  /** Where a packaged application keeps its programs and icons; the repository when it runs from its sources. */
  resourcesPath: string;
};

/** How the application was started, and on what. */
export type RuntimeHost = {
  platform: Platform;
  env: NodeJS.ProcessEnv;
  argv: string[];
  app: AppFacts;
};
