import type { createStore } from 'jotai';
import { forgetProviderAccessTokens } from '../accounts/providerAccessTokens';
import { forgetCalendarsAtom } from '../myCalendar/myCalendarData';
import { clearCalendarCache } from './calendarCache';

/** Removes the calendars of the user who signs out from the browser database and from memory. */
export async function forgetCalendars(store: ReturnType<typeof createStore>): Promise<void> {
  forgetProviderAccessTokens();
  store.set(forgetCalendarsAtom);
  await clearCalendarCache();
}
