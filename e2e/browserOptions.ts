import type { LaunchOptions } from 'playwright-core';
import { findBrowser } from '../scripts/install.mjs';

const executablePath = findBrowser();

/** Lets Playwright start the computer's own browser. */
export const browserOptions: LaunchOptions = {
  ...(executablePath ? { executablePath } : { channel: 'chrome' }),
  args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
};
