/*
 * Turns a board's activity notifications on or off at the service, then mirrors the accepted
 * setting in the local store. Both hooks only wrap their operation in `useServiceOperation`. The
 * store is written after the request resolves, so a rejected request leaves the stored config as
 * it was.
 */
import type { BoardRecord } from '../../../model/records/BoardRecord';
import {
  fetchSyncHttpBoardActivitySubscribe,
  fetchSyncHttpBoardActivityUnsubscribe,
} from '../activity/activityRequests';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import type { BoardReference } from './changeBoard';

type Config = BoardRecord['activityNotificationConfig'];

/** The service already has the value, so the board isn't marked dirty. */
function storeConfig({ read, update }: ServiceAccess, { id }: BoardReference, config: Config): void {
  const board = read().board.get(id);
  // The board is read after the request, so one that has left the store meanwhile is skipped and
  // not recreated.
  if (board) update({ board: [board.set('activityNotificationConfig', config)] });
}

async function subscribe(
  access: ServiceAccess,
  board: BoardReference,
  config: NonNullable<Config>,
  signal?: AbortSignal,
) {
  await fetchSyncHttpBoardActivitySubscribe(access.authToken, board.id, config, signal);
  storeConfig(access, board, config);
}

async function unsubscribe(access: ServiceAccess, board: BoardReference, signal?: AbortSignal) {
  await fetchSyncHttpBoardActivityUnsubscribe(access.authToken, board.id, signal);
  // Null is the stored form of "not subscribed", which is why `subscribe` accepts only a non-null
  // config.
  storeConfig(access, board, null);
}

export function useSyncBoardActivitySubscribe() {
  return useServiceOperation(subscribe);
}

export function useSyncBoardActivityUnsubscribe() {
  return useServiceOperation(unsubscribe);
}
