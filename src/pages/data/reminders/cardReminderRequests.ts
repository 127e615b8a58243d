/*
 * Reads, saves and deletes the default reminders of workspaces over HTTP. Each function makes a
 * single authorized request that the caller can cancel with a signal. The two that write return no
 * data, so a caller that shows the settings must update its own copy or fetch them again.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

interface DefaultReminder {
  readonly type: string;
  readonly value: string;
}

/** The default reminders that a workspace's cards get when a date is set. */
export interface CardReminderSetting {
  readonly spaceId: string;
  /**
   * Dates with and without a time have separate defaults. Either may be null or absent, and so may
   * the whole object be null.
   */
  readonly reminderSettings: {
    readonly reminderForDate?: DefaultReminder | null;
    readonly reminderForDatetime?: DefaultReminder | null;
  } | null;
}

interface ReminderRequest {
  authToken: AuthToken;
  signal?: AbortSignal | undefined;
}

/** Returns one entry per workspace. */
export async function fetchSyncHttpCardReminderSettings(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<readonly CardReminderSetting[]> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpCardReminderSettings',
    authToken,
    path: SERVICE_PATHS.cardReminderSettings,
    signal,
  });
  // The body isn't validated here, so the declared type holds only as far as the service keeps to
  // it.
  return response.json();
}

export async function fetchSyncHttpUpdateCardReminderSetting({
  authToken,
  item,
  signal,
}: ReminderRequest & { item: CardReminderSetting }): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateCardReminderSetting',
    authToken,
    path: SERVICE_PATHS.updateCardReminderSetting,
    body: item,
    signal,
  });
}

export async function fetchSyncHttpDeleteCardReminderSetting({
  authToken,
  spaceId,
  signal,
}: ReminderRequest & { spaceId: string }): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteCardReminderSetting',
    authToken,
    path: SERVICE_PATHS.deleteCardReminderSetting,
    body: { spaceId },
    signal,
  });
}
