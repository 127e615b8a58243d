import { type ComponentType, useEffect } from 'react';
import { type LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { repeatKeyPress } from '../../kit/keys/holdKeys';

/** The route components of one screen, in the order of its `routes`. */
export type ScreenModule = LazyModule<readonly ComponentType[]>;

/** Renders nothing while the screen is loading: that takes so little time that a spinner would only flash. */
export function LazyRoute({ module, index }: { module: ScreenModule; index: number }) {
  const Component = useLazyModule(module, true)?.[index];
  usePostponedShortcuts(!Component);
  return Component ? <Component /> : null;
}

/** Shortcuts pressed while a screen is loading are meant for that screen, so they wait until it mounts. */
function usePostponedShortcuts(isLoading: boolean): void {
  useEffect(() => {
    if (!isLoading) return;
    const postponed: KeyboardEvent[] = [];
    const postpone = (event: KeyboardEvent) => {
      if (!event.altKey && !event.ctrlKey && !event.metaKey) return;
      event.stopImmediatePropagation();
      postponed.push(event);
    };
    addEventListener('keydown', postpone, { capture: true });
    return () => {
      removeEventListener('keydown', postpone, { capture: true });
      // The screen's own effects, which register its listeners, run after this cleanup.
      queueMicrotask(() => postponed.forEach(repeatKeyPress));
    };
  }, [isLoading]);
}
