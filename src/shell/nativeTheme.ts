import { EventEmitter } from 'node:events';

export type ThemeSource = 'light' | 'dark' | 'system';

/** Whether the window is light or dark: as the application asks, or as the desktop has it. */
export class NativeTheme extends EventEmitter<{ updated: [] }> {
  #source: ThemeSource = 'system';
  #isDesktopDark = false;

  get source(): ThemeSource {
    return this.#source;
  }

  set source(source: ThemeSource) {
    if (source === this.#source) return;
    this.#source = source;
    this.emit('updated');
  }

  get shouldUseDarkColors(): boolean {
    return this.#source === 'system' ? this.#isDesktopDark : this.#source === 'dark';
  }

  /** Called before the page starts and at each change. With the source "system", the desktop's theme is shown. */
  receiveShownTheme(isDark: boolean): void {
    if (isDark === this.#isDesktopDark) return;
    this.#isDesktopDark = isDark;
    if (this.#source === 'system') this.emit('updated');
  }
}
