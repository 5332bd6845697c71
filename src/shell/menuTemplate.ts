/** An action that the shell provides, with its usual label and shortcut. */
export type MenuRole =
  | 'undo'
  | 'redo'
  | 'cut'
  | 'copy'
  | 'paste'
  | 'selectAll'
  | 'reload'
  | 'toggleDevTools'
  | 'resetZoom'
  | 'zoomIn'
  | 'zoomOut'
  | 'toggleFullScreen'
  | 'minimize'
  | 'close'
  | 'quit'
  | 'about';

type ItemLook = {
  /** False leaves the item out of the menu. */
  visible?: boolean;
  /** A second, quieter text beside the label. */
  sublabel?: string;
  /** The shortcut to show, such as "Ctrl+Shift+C"; showing it binds no key. */
  accelerator?: string;
};

/** One entry of a menu, as the application describes it. */
export type MenuItem =
  | (ItemLook & { type?: 'normal'; label: string; click(): void })
  | (ItemLook & { type: 'radio'; label: string; checked: boolean; click(): void })
  | (ItemLook & { type: 'submenu'; label: string; submenu: MenuItem[] })
  | (ItemLook & { type: 'role'; role: MenuRole; label?: string })
  | { type: 'separator'; visible?: boolean };

/** A menu of the application's menu bar. */
export type MenuBarEntry = {
  label: string;
  submenu: MenuItem[];
};
