import { type RefObject, useLayoutEffect, useMemo } from 'react';
import { useLatest } from '../hooks/useLatest';
import { OutsideEvents, type OutsideWatcher } from './OutsideEvents';

export type ElementRef = RefObject<Element | null>;

/** Watches for the named events outside the elements, and gives what `OutsideEvents` knows it by. */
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

  // A new list with the same names keeps the listeners.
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
 * Calls the handler for the named events outside all the elements and the popups opened from them.
 * Without a handler nothing happens; of things open inside each other only the innermost learns of an event.
 */
export function useOutSideEvent<Name extends keyof HTMLElementEventMap>(
  eventNames: readonly Name[],
  refs: ElementRef | readonly ElementRef[],
  handler: ((event: HTMLElementEventMap[Name]) => void) | undefined,
  root?: Element,
): void {
  useOutsideWatcher(eventNames, refs, handler, root);
}
