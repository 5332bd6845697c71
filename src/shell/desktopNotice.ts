import { sessionBus } from 'dbus-native';
import { getBusAddresses } from './busAddresses';

interface NoticeLook {
  appName: string;
  iconFile: string;
  title: string;
  desktopEntry: string;
}

/** A notice of the desktop; GNOME takes it away when its sender leaves. */
export class DesktopNotice {
  readonly #bus = sessionBus({ busAddress: getBusAddresses(process.env)[0] });

  constructor() {
    this.#bus.connection.on('error', () => this.remove());
  }

  /** A click brings forward the window of this desktop entry, because the notice has no action of its own. */
  async show({ appName, iconFile, title, desktopEntry }: NoticeLook): Promise<void> {
    await this.#bus.invoke({
      destination: 'org.freedesktop.Notifications',
      path: '/org/freedesktop/Notifications',
      interface: 'org.freedesktop.Notifications',
      member: 'Notify',
      signature: 'susssasa{sv}i',
      body: [appName, 0, iconFile, title, '', [], [['desktop-entry', ['s', desktopEntry]]], -1],
    });
  }

  remove(): void {
    this.#bus.connection.stream.destroy();
  }
}
