import type { PageMessages } from './pageMessages';

/**
 * The window looks the file up by this name in the page's global scope: only the browser itself knows where a file
 * lies.
 */
export async function getPathForFile(messages: PageMessages, file: File): Promise<string> {
  const key = `lumioFile-${crypto.randomUUID()}`;
  Reflect.set(globalThis, key, file);
  try {
    return await messages.call('main-process-get-path-for-file', key);
  } finally {
    Reflect.deleteProperty(globalThis, key);
  }
}
