import { execFileSync } from 'node:child_process';
import { EventEmitter } from 'node:events';

export type ThemeSource = 'light' | 'dark' | 'system';

/** Whether the window is light or dark: as the application asks, or as the desktop has it. */
export class NativeTheme extends EventEmitter<{ updated: [] }> {
  #source: ThemeSource = 'system';
  #isDesktopDark: boolean | undefined;

  get source(): ThemeSource {
    return this.#source;
  }

  set source(source: ThemeSource) {
    if (source === this.#source) return;
    this.#source = source;
    this.emit('updated');
  }

  get shouldUseDarkColors(): boolean {
    if (this.#source !== 'system') return this.#source === 'dark';
    this.#isDesktopDark ??= asksForDarkColors(process.platform);
    return this.#isDesktopDark;
  }

  /** Takes over what the window shows, for it follows the desktop by itself. */
  follow(isDark: boolean): void {
    const isChange = this.#isDesktopDark === !isDark;
    this.#isDesktopDark = isDark;
    if (isChange && this.#source === 'system') this.emit('updated');
  }
}

/** Asks the desktop before there is a window that would know; light when it doesn't tell. */
function asksForDarkColors(platform: NodeJS.Platform): boolean {
  const [[program, ...args], darkAnswer] = getQuestion(platform);
  try {
    const answer = execFileSync(program, args, {
      encoding: 'utf8',
      timeout: 500,
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    return darkAnswer.test(answer);
  } catch {
    return false;
  }
}

function getQuestion(platform: NodeJS.Platform): [[string, ...string[]], darkAnswer: RegExp] {
  switch (platform) {
    case 'darwin':
      return [['defaults', 'read', '-g', 'AppleInterfaceStyle'], /dark/i];
    case 'win32': {
      const key = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize';
      return [['reg', 'query', key, '/v', 'AppsUseLightTheme'], /0x0\b/];
    }
    default:
      return [['gsettings', 'get', 'org.gnome.desktop.interface', 'color-scheme'], /dark/];
  }
}
