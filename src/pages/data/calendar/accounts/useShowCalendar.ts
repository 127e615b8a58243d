import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { CalendarRecord } from '../records/CalendarRecord';
import { thirdPartyCalendarsApi } from './thirdPartyCalendarsApi';

/**
 * Returns a function that shows a calendar if the user has hidden it. Call it when an event has been put there, which
 * would otherwise seem lost.
 */
export function useShowCalendar(): (calendar: Pick<CalendarRecord, 'providerRecordId' | 'id'>) => void {
  const { providerStates, calendarsPendingVisibilityChange, toggleCalendarVisibility } =
    thirdPartyCalendarsApi.useProviders();
  return useStableCallback(({ providerRecordId, id }) => {
    const record = providerStates.find((state) => state.record.id === providerRecordId)?.record;
    const isHidden = record?.config?.disabledCalendars?.includes(id);
    const isChanging = calendarsPendingVisibilityChange[`${providerRecordId}/${id}`];
    if (isHidden && !isChanging) toggleCalendarVisibility(providerRecordId, id);
  });
}
