import { getPlatform, Platform } from './platform';

export const fontSansSerif =
  'Ubuntu2, -apple-system, BlinkMacSystemFont, "Segoe UI", Helvetica, Arial, sans-serif, ' +
  '"Apple Color Emoji", "Segoe UI Emoji", "Segoe UI Symbol"';

const monoStacks: Record<Platform, string> = {
  [Platform.Linux]: '"Droid Sans Mono", "monospace", monospace, "Droid Sans Fallback"',
  [Platform.macOS]: 'Menlo, Monaco, "Courier New", monospace',
  [Platform.Windows]: 'Consolas, "Courier New", monospace',
};

export function getMonoFont(): string {
  return monoStacks[getPlatform()];
}
