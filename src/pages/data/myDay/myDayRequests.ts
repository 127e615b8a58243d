/*
 * Requests My Day suggestions from two endpoints, one for the general list and one for the
 * external list. Both send the language and the day, can be aborted through `signal`, and pass on
 * the parsed JSON unchecked, so testing that it is a list is up to the caller, as
 * `useDefaultSuggestions` does.
 */
import { getSystemTimeZone } from '../../../i18n/timeZones/getSystemTimeZone';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { type AuthToken, makeGetRequest } from '../rest/makeRequest';

export interface MyDaySuggestion {
  readonly referencedObjectId: string;
  readonly referencedObjectType: MyDayReferencedObjectType;
  /**
   * For an external card this holds the name that is shown as its title; without one the
   * suggestion is left out.
   */
  readonly objectInfo?: MyDayEntryRecord['objectInfo'];
  readonly cause: string;
  readonly shortcuts: readonly string[];
}

/** `date` has the format "ddMMyy". The time zone decides what is due today and what is overdue. */
export async function fetchSyncHttpMyDayEntrySuggestions(
  authToken: AuthToken,
  locale: string,
  date: string,
  signal?: AbortSignal,
): Promise<readonly MyDaySuggestion[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpMyDayEntrySuggestions',
    authToken,
    path: SERVICE_PATHS.myDaySuggestions,
    query: { language: locale, date, timezone: getSystemTimeZone() },
    signal,
  });
  return response.json();
}

/**
 * Takes `date` in the same format as the request above, but sends no time zone.
 */
export async function fetchSyncHttpMyDayEntryExternalSuggestions(
  authToken: AuthToken,
  locale: string,
  date: string,
  signal?: AbortSignal,
): Promise<readonly MyDaySuggestion[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpMyDayEntryExternalSuggestions',
    authToken,
    path: SERVICE_PATHS.myDayExternalSuggestions,
    query: { language: locale, date },
    signal,
  });
  return response.json();
}
