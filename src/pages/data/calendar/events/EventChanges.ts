import { atom, type Getter, type Setter } from 'jotai';
import {
  type EventOverride,
  getOverrideKey,
  myCalendarEventOverridesState,
  setEventOverrideAtom,
} from '../myCalendar/eventOverrides';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';

/** A change that the calendar already shows. */
export interface ShownChange {
  /** Call this once the change is written. The event is shown as given until the provider's copy is newer. */
  keep(override: EventOverride | null): void;
  /** Shows the event without this change. */
  undo(): void;
}

interface ShownState {
  /** Undefined shows the provider's copy. */
  override: EventOverride | null | undefined;
  isPending: boolean;
}

/** In milliseconds. Longer than the clocks of this computer and of a provider should differ. */
export const OWN_CHANGE_TIME = 60_000;

/**
 * The user's changes of events in the connected calendars. The calendar shows each of them at once. Changes of
 * the same event are written one after another, because each write begins by reading the provider's copy.
 */
export class EventChanges {
  /** The last write of each event or series. */
  private readonly _writes = new Map<string, { readonly isDone: Promise<unknown>; endedAt: number }>();
  /** For each event with pending changes, the state before them and the state after each of them. */
  private readonly _states = new Map<string, ShownState[]>();

  constructor(
    private readonly _get: Getter,
    private readonly _set: Setter,
  ) {}

  show(event: CalendarEventRecord, override: CalendarEventRecord | null): ShownChange {
    const key = getOverrideKey(event);
    const before = { override: this._get(myCalendarEventOverridesState).get(key), isPending: false };
    const states = this._states.get(key) ?? [before];
    const state: ShownState = { override, isPending: true };
    states.push(state);
    this._states.set(key, states);
    this._set(setEventOverrideAtom, event, override);

    const settle = () => {
      state.isPending = false;
      if (!states.some(({ isPending }) => isPending)) this._states.delete(key);
      // The overrides are forgotten on sign-out, and nothing may come back then.
      const isForgotten = !this._get(myCalendarEventOverridesState).has(key);
      if (!isForgotten) this._set(setEventOverrideAtom, event, states.at(-1)?.override);
    };
    return {
      keep: (written) => {
        state.override = written;
        settle();
      },
      undo: () => {
        states.splice(states.indexOf(state), 1);
        settle();
      },
    };
  }

  /**
   * Calls `write` once the earlier changes of the event and its series are written. `followsOwnChange` tells
   * whether the provider's copy may contain a change that the user has only just made.
   */
  write<Result>(
    { calendarId, recurrentId, id }: Pick<CalendarEventRecord, 'calendarId' | 'recurrentId' | 'id'>,
    write: (followsOwnChange: boolean) => Promise<Result>,
  ): Promise<Result> {
    const key = getOverrideKey({ calendarId, id: recurrentId ?? id });
    const previous = this._writes.get(key);
    const result = (async () => {
      await previous?.isDone;
      return write(previous !== undefined && Date.now() - previous.endedAt < OWN_CHANGE_TIME);
    })();
    const end = () => {
      current.endedAt = Date.now();
    };
    const current = { isDone: result.then(end, end), endedAt: 0 };
    this._writes.set(key, current);
    return result;
  }
}

const eventChangesState = atom<EventChanges | null>(null);

/** Returns the changes, which all screens share. */
export const getEventChangesAtom = atom(null, (get, set) => {
  const changes = get(eventChangesState) ?? new EventChanges(get, set);
  set(eventChangesState, changes);
  return changes;
});
