import { EventEmitter } from 'node:events';

export type ThemeSource = 'light' | 'dark' | 'system';

/** Whether the window is light or dark: as the application asks, or as the desktop has it. */
export class NativeTheme extends EventEmitter<{ updated: [] }> {
  #source: ThemeSource = 'system';

  get source(): ThemeSource {
    return this.#source;
  }

  set source(source: ThemeSource) {
    this.#source = source;
    this.emit('updated');
  }

  get shouldUseDarkColors(): boolean {
    return this.#source === 'dark';
  }
}
