import type { Page } from 'playwright-core';

interface ServedPage {
  address: string;
  close(): Promise<void>;
}

interface OpenPage {
  page: Page;
  close(): Promise<void>;
}

type Size = { width?: number; height?: number };

export function serveBuiltPage(htmlFile: string): Promise<ServedPage>;
export function openBuiltPage(htmlFile: string, size?: Size): Promise<ServedPage & OpenPage>;
export function openPage(options?: Size & { display?: string }): Promise<OpenPage>;
