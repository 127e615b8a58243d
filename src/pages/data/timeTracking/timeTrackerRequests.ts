import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

/** A period that a user spent on a card. The times are in epoch milliseconds. */
export interface TimeTracker {
  readonly id: string;
  readonly publicUserId: string;
  readonly cardId: string;
  readonly startTime: number;
  /** Null while the tracker is running. */
  readonly stopTime: number | null;
}

export interface Timesheet {
  readonly trackers: readonly TimeTracker[];
  /** Keyed by public user ID. */
  readonly userInfo: Readonly<
    Record<
      string,
      {
        readonly publicUserId: string;
        readonly name: string | null;
        readonly email: string;
        readonly profilePicture: string | null;
      }
    >
  >;
}

/** The duration is in seconds. The service creates only one entry with the same ID. */
export async function fetchSyncHttpCardTimeTrackerAdd(
  authToken: AuthToken,
  cardId: string,
  memberPuid: string,
  startTime: number,
  duration: number,
  // The browser itself repeats a request if the connection breaks before the response.
  entryId: string = crypto.randomUUID(),
  signal?: AbortSignal,
): Promise<TimeTracker> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerAdd',
    authToken,
    path: SERVICE_PATHS.addTimeTracker,
    body: { cardId, memberPuid, startTime, duration, entryId },
    signal,
  });
  return response.json();
}

/** The duration is in seconds. */
export async function fetchSyncHttpCardTimeTrackerEdit(
  authToken: AuthToken,
  id: string,
  duration: number,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerEdit',
    authToken,
    path: SERVICE_PATHS.editTimeTracker,
    body: { id, duration },
    signal,
  });
}

export async function fetchSyncHttpCardTimeTrackerDelete(
  authToken: AuthToken,
  id: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerDelete',
    authToken,
    path: SERVICE_PATHS.deleteTimeTracker,
    body: { id },
    signal,
  });
}

export async function fetchSyncHttpCardTimesheet(
  authToken: AuthToken,
  cardId: string,
  signal?: AbortSignal,
): Promise<Timesheet> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpCardTimesheet',
    authToken,
    path: SERVICE_PATHS.timeTrackers,
    query: { cardId },
    signal,
  });
  return response.json();
}

/** The service rejects this while another tracker is running. */
export async function fetchSyncHttpCardTimeTrackerStart(
  authToken: AuthToken,
  cardId: string,
  signal?: AbortSignal,
): Promise<TimeTracker> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerStart',
    authToken,
    path: SERVICE_PATHS.startTimeTracker,
    body: { cardId },
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpCardTimeTrackerStop(
  authToken: AuthToken,
  cardId: string,
  signal?: AbortSignal,
): Promise<TimeTracker> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardTimeTrackerStop',
    authToken,
    path: SERVICE_PATHS.stopTimeTracker,
    body: { cardId },
    signal,
  });
  return response.json();
}
