import { type RefObject, useLayoutEffect, useMemo } from 'react';
import { useLatest } from '../hooks/useLatest';
import { OutsideEvents, type OutsideWatcher } from './OutsideEvents';

export type ElementRef = RefObject<Element | null>;

/** Like `useOutSideEvent`, but returns the watcher so that it can be passed to `OutsideEvents` methods. */
export function useOutsideWatcher<Name extends keyof HTMLElementEventMap>(
  eventNames: readonly Name[],
  refs: ElementRef | readonly ElementRef[],
  handler: ((event: HTMLElementEventMap[Name]) => void) | undefined,
  root?: Element,
): OutsideWatcher {
  const latest = useLatest({ refs, handler });
  const watcher = useMemo((): OutsideWatcher => {
    const getRefs = () => [latest.current.refs].flat() as ElementRef[];
    return {
      getElements: () => getRefs().flatMap((ref) => ref.current ?? []),
      getHandler: () => latest.current.handler as ((event: Event) => void) | undefined,
    };
  }, [latest]);

  // Depend on the joined names, so that a new array with the same names doesn't re-attach the listeners.
  const joinedNames = eventNames.join(' ');
  useLayoutEffect(() => {
    const events = OutsideEvents.of(root ?? document.documentElement);
    const releases = joinedNames.split(' ').map((name) => events.watch(name, watcher));
    return () => {
      for (const release of releases) release();
    };
  }, [joinedNames, root, watcher]);
  return watcher;
}

/**
 * Calls the handler for the named events when they occur outside all the elements and the popups opened from
 * them. Pass no handler while the popup is closed. When popups are nested, only the innermost is notified.
 */
export function useOutSideEvent<Name extends keyof HTMLElementEventMap>(
  eventNames: readonly Name[],
  refs: ElementRef | readonly ElementRef[],
  handler: ((event: HTMLElementEventMap[Name]) => void) | undefined,
  root?: Element,
): void {
  useOutsideWatcher(eventNames, refs, handler, root);
}
