import { useCallback, useEffect, useState } from 'react';

const nothing: ReadonlySet<string> = new Set();

/** The selected resources by key, in the order of their selection. Escape gives them all up, wherever it is pressed. */
export function useSelection() {
  const [selected, setSelected] = useState(nothing);

  const clear = useCallback(() => setSelected(nothing), []);
  useEffect(() => {
    const handleKey = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') clear();
    };
    window.addEventListener('keydown', handleKey, { capture: true });
    return () => window.removeEventListener('keydown', handleKey, { capture: true });
  }, [clear]);

  const toggle = useCallback((key: string) => {
    setSelected((previous) => {
      const next = new Set(previous);
      if (!next.delete(key)) next.add(key);
      return next;
    });
  }, []);

  const replace = useCallback((keys: Iterable<string>) => setSelected(new Set(keys)), []);
  return { selected, toggle, replace, clear };
}
