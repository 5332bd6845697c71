import type { Page } from 'playwright-core';

export interface BuiltPage {
  page: Page;
  address: string;
  close(): Promise<void>;
}

export function openBuiltPage(
  htmlFile: string,
  size?: { width?: number; height?: number },
): Promise<BuiltPage>;
