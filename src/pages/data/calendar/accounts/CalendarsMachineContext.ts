import { createContext, useCallback, useContext, useEffect, useSyncExternalStore } from 'react';
import type { CalendarsActor } from './startCalendarsMachine';

export type CalendarsSnapshot = ReturnType<CalendarsActor['getSnapshot']>;

interface CalendarsMachineHost {
  /** Null until the machine has loaded. */
  readonly actor: CalendarsActor | null;
  /** Loads the machine. Until then its code isn't part of the page. */
  readonly load: () => void;
}

export const CalendarsMachineContext = createContext<CalendarsMachineHost>({ actor: null, load: () => {} });

/** Returns the machine, and loads it on first use. */
export function useCalendarsActor(): CalendarsActor | null {
  const { actor, load } = useContext(CalendarsMachineContext);
  useEffect(load, [load]);
  return actor;
}

/**
 * Returns a part of the machine's state. The result must keep its identity while that part doesn't change.
 * The snapshot is null until the machine has loaded.
 */
export function useCalendarsSelector<Result>(select: (snapshot: CalendarsSnapshot | null) => Result): Result {
  const actor = useCalendarsActor();
  const subscribe = useCallback(
    (onChange: () => void) => {
      const subscription = actor?.subscribe(onChange);
      return () => subscription?.unsubscribe();
    },
    [actor],
  );
  return useSyncExternalStore(subscribe, () => select(actor?.getSnapshot() ?? null));
}
