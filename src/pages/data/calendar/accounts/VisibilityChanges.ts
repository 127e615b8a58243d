import { GoogleStandardCalendars } from '../google/googleNames';
import type { CalendarProviderConfig, CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { fetchSyncHttpCalendarProviderUpdate } from './calendarProviderRequests';
import type { CalendarsMachineEvent } from './calendarsMachineState';

export interface VisibilityChange {
  readonly authToken: string | null;
  readonly record: CalendarProviderRecord;
  readonly calendarId: string;
}

function toggleCalendar(
  config: CalendarProviderConfig | null | undefined,
  id: string,
): CalendarProviderConfig {
  const { disabledCalendars = [], showBirthdays } = config ?? {};
  if (id === GoogleStandardCalendars.Birthdays) {
    return { disabledCalendars, showBirthdays: showBirthdays === false };
  }
  const isDisabled = disabledCalendars.includes(id);
  return {
    disabledCalendars: isDisabled
      ? disabledCalendars.filter((disabledId) => disabledId !== id)
      : [...disabledCalendars, id],
    ...(showBirthdays !== undefined && { showBirthdays }),
  };
}

/**
 * Saves which calendars are visible. A save replaces the account's whole configuration, so the changes of one
 * account are saved one after another, each based on the result of the previous one.
 */
export class VisibilityChanges {
  private readonly _queues = new Map<string, Promise<CalendarProviderRecord | null>>();

  constructor(private readonly _send: (event: CalendarsMachineEvent) => void) {}

  async toggle(change: VisibilityChange): Promise<void> {
    const { record, calendarId } = change;
    const key = { providerId: record.id, calendarId };
    this._send({ type: '_SET_CALENDAR_VISIBILITY_PENDING', ...key, isPending: true });
    const previous = this._queues.get(record.id);
    const saving = this._save(change, previous);
    this._queues.set(record.id, saving);
    await saving;
    if (this._queues.get(record.id) === saving) this._queues.delete(record.id);
    this._send({ type: '_SET_CALENDAR_VISIBILITY_PENDING', ...key, isPending: false });
  }

  /** Returns the newest record, or null if nothing has been saved since the record of the change. */
  private async _save(
    { authToken, record, calendarId }: VisibilityChange,
    previous: Promise<CalendarProviderRecord | null> | undefined,
  ): Promise<CalendarProviderRecord | null> {
    const newest = (await previous) ?? null;
    try {
      const config = toggleCalendar((newest ?? record).config, calendarId);
      const saved = await fetchSyncHttpCalendarProviderUpdate(authToken, { id: record.id, config });
      this._send({ type: '_UPDATE_PROVIDER_RECORD', record: saved });
      return saved;
    } catch {
      this._send({ type: 'SET_ERROR', error: 'error.toggleCalendarVisibility' });
      return newest;
    }
  }
}
