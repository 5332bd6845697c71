type Options = { platform: string; accelerator: string; useWhitespaceSeparator?: boolean };

const macSymbols = { Command: '⌘', Control: '⌃', Option: '⌥', Shift: '⇧' };

/** Writes a shortcut as menus of the platform do. */
export function formatAccelerator({ platform, accelerator, useWhitespaceSeparator }: Options): string {
  if (platform !== 'darwin') return useWhitespaceSeparator ? accelerator.replaceAll('+', ' + ') : accelerator;
  return Object.entries(macSymbols).reduce(
    (text, [modifier, symbol]) => text.replace(modifier, symbol),
    accelerator.replaceAll('+', useWhitespaceSeparator ? ' ' : ''),
  );
}
