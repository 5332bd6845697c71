import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';

export type LazyView<Props> = ComponentType<Props & { fallback?: ReactNode }>;

/**
 * Makes a view whose code is loaded when the view is first rendered, or earlier by `preload`. React's `lazy` would leave
 * the fallback there for at least 300 ms, even if the code loads in 20 ms.
 */
export function lazyView<Props extends object>(load: () => Promise<{ default: ComponentType<Props> }>) {
  let View: ComponentType<Props> | undefined;

  async function preload(): Promise<void> {
    View = (await load()).default;
  }

  // biome-ignore lint/correctness/noComponentHookFactories: like `lazy`, it is called once for each view, not in a render
  function LazyView({ fallback, ...props }: Props & { fallback?: ReactNode }) {
    const [outcome, setOutcome] = useState<{ error?: unknown }>({});
    useLayoutEffect(() => {
      if (View) return;
      preload().then(
        () => setOutcome({}),
        (error) => setOutcome({ error }),
      );
    }, []);
    if (outcome.error) throw outcome.error;
    return View ? <View {...(props as unknown as Props)} /> : fallback;
  }
  return Object.assign(LazyView, { preload });
}
