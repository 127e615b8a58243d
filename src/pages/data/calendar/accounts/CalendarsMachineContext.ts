import { createContext, useCallback, useContext, useEffect, useSyncExternalStore } from 'react';
import type { CalendarsMachine } from './CalendarsMachine';
import type { CalendarsSnapshot } from './calendarsMachineState';

interface CalendarsMachineHost {
  /** Null until the machine has loaded. */
  readonly machine: CalendarsMachine | null;
  /** Loads the machine. Until then its code isn't part of the page. */
  readonly load: () => void;
}

export const CalendarsMachineContext = createContext<CalendarsMachineHost>({ machine: null, load: () => {} });

/** Returns the machine, and loads it on first use. */
export function useCalendarsMachine(): CalendarsMachine | null {
  const { machine, load } = useContext(CalendarsMachineContext);
  useEffect(load, [load]);
  return machine;
}

/**
 * Returns a part of the machine's state. The result must keep its identity while that part doesn't change.
 * The snapshot is null until the machine has loaded.
 */
export function useCalendarsSelector<Result>(select: (snapshot: CalendarsSnapshot | null) => Result): Result {
  const machine = useCalendarsMachine();
  const subscribe = useCallback(
    (onChange: () => void) => machine?.subscribe(onChange) ?? (() => {}),
    [machine],
  );
  return useSyncExternalStore(subscribe, () => select(machine?.getSnapshot() ?? null));
}
