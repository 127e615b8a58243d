import { type ComponentType, useEffect } from 'react';
import { type LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { repeatKeyPresses } from '../../kit/keys/holdKeys';
import { isTextField } from '../../kit/keys/isTextField';
import { ViewLoader } from '../../kit/placeholders/ViewLoader';

/** The route components of one screen, in the order of its `routes`. */
export type ScreenModule = LazyModule<readonly ComponentType[]>;

export function LazyRoute({ module, index }: { module: ScreenModule; index: number }) {
  const Component = useLazyModule(module, true)?.[index];
  usePostponedShortcuts(!Component);
  return Component ? <Component /> : <ViewLoader />;
}

/**
 * Shortcuts pressed while a screen is loading are meant for that screen, so they wait until it mounts. What is typed
 * after one waits too, because it is meant for the field that the shortcut opens.
 */
function usePostponedShortcuts(isLoading: boolean): void {
  useEffect(() => {
    if (!isLoading) return;
    const postponed: KeyboardEvent[] = [];
    const postpone = (event: KeyboardEvent) => {
      const { altKey, ctrlKey, metaKey, key, target } = event;
      if (!altKey && !ctrlKey && !metaKey) {
        if (postponed.length === 0 || key.length !== 1 || isTextField(target)) return;
        event.preventDefault();
      }
      event.stopImmediatePropagation();
      postponed.push(event);
    };
    addEventListener('keydown', postpone, { capture: true });
    return () => {
      removeEventListener('keydown', postpone, { capture: true });
      // The screen's own effects, which register its listeners, run after this cleanup.
      queueMicrotask(() => void repeatKeyPresses(postponed));
    };
  }, [isLoading]);
}
