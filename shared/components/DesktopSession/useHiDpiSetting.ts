import { useLocalStorage } from '#shared/hooks/useLocalStorage';

/** Whether a desktop uses all pixels of a dense screen, which is remembered for each desktop by its name. */
export function useHiDpiSetting(desktop: string): [isEnabled: boolean, toggle: () => void] {
  const [settings, change] = useLocalStorage<Record<string, unknown>>('hlv_varnek_desktop_hidpi', {});
  const isEnabled = settings[desktop] === true;
  return [isEnabled, () => change((stored) => ({ ...stored, [desktop]: !isEnabled }))];
}
