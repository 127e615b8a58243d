import { uniqBy } from 'es-toolkit';
import type { ProviderCalendarData } from '../../data/calendar/myCalendar/myCalendarData';

/** Adds the events of another month. The two months share the days of the week between them. */
export function mergeAccounts(
  accounts: readonly ProviderCalendarData[],
  others: readonly ProviderCalendarData[],
): readonly ProviderCalendarData[] {
  const byId = new Map(others.map((other) => [other.record.id, other]));
  return accounts.map((account) => {
    const other = byId.get(account.record.id);
    if (!other || other.events === account.events) return account;
    const events = uniqBy(
      [...account.events, ...other.events],
      ({ calendarId, id }) => `${calendarId}/${id}`,
    );
    return { ...account, events };
  });
}
