export type ColorMode = 'light' | 'dark';

/**
 * Marks the window's root with a colour mode and switches every colour at once, without the transitions that widgets
 * have for their own changes. Gives what takes the mark away again.
 */
export function applyColorMode(mode: ColorMode): () => void {
  const root = document.documentElement;
  const noTransitions = document.createElement('style');
  noTransitions.textContent = '*, *::before, *::after { transition: none !important; }';
  document.head.append(noTransitions);

  root.classList.remove('light', 'dark');
  root.classList.add(mode);
  root.style.colorScheme = mode;

  // Reading a computed value makes the browser apply the new colours while transitions are still off.
  void window.getComputedStyle(document.body).color;
  const timer = window.setTimeout(() => noTransitions.remove(), 1);

  return () => {
    window.clearTimeout(timer);
    noTransitions.remove();
    root.classList.remove(mode);
    root.style.colorScheme = '';
  };
}
