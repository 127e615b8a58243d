/*
 * Supplies a board's archived cards or sections with search, paging, restoring and deleting. The
 * api object decides the kind of item and makes the requests, while the paging hook holds the
 * items and hands out a function to edit them. Items leave the list when a request made here
 * succeeds, or when a sync update shows that they are active again. Synced changes of the same
 * kind also refresh the list.
 */
import { useCallback, useEffect, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { SectionStatus } from '../../../../model/enums/SectionStatus';
import { captureException } from '../../../../model/utils/captureException';
import type { ArchiveRange } from '../../../data/boards/archiveRequests';
import type { Page } from '../../../data/rest/RecordData';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { type FetchPage, type PagedItem, usePagedList } from '../../../data/rest/usePagedList';
import { useSyncConnectivityContext } from '../../../data/store/SyncConnectivityContext';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncedChangeCount } from '../../../data/store/useSyncedChangeCount';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';

const ACTIVE = { card: CardStatus.ACTIVE, section: SectionStatus.ACTIVE };

interface ArchiveApi<Item> {
  readonly kind: 'card' | 'section';
  fetch(boardId: string, range: ArchiveRange, signal: AbortSignal): Promise<Page<Item>>;
  restore(id: string): Promise<void>;
  remove?(id: string): Promise<void>;
}

export type ArchiveList<Item extends PagedItem> = ReturnType<typeof useArchiveList<Item>>;

/** Loads a board's archived cards or sections that match `search`, and restores or deletes them. */
export function useArchiveList<Item extends PagedItem>(
  api: ArchiveApi<Item>,
  boardId: string,
  search: string,
) {
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  // The fetcher keeps its identity while api, boardId and search stay the same, so callers need to
  // pass a constant api object, not one built during each render. Splitting off change keeps
  // callers from editing the data directly.
  const { change, ...list } = usePagedList(
    useCallback<FetchPage<Item>>(
      async ({ before, after }, signal) => {
        const page = await api.fetch(boardId, { before, search }, signal);
        // What was archived last comes first, so a refresh needs only the first page.
        return after === undefined ? page : { ...page, is_last_page: true };
      },
      [api, boardId, search],
    ),
  );
  const { refresh } = list;
  const changeCount = useSyncedChangeCount(api.kind);
  useEffect(() => {
    // A count of zero asks for no refresh on top of the first load.
    if (changeCount > 0) refresh();
  }, [changeCount, refresh]);
  const { onAnyUpdate } = useSyncContext();
  const removeItems = useStableCallback((isRemoved: (id: string) => boolean) => {
    // An update that touches no loaded item stops here. The filter below would build a new array
    // even if it removed nothing.
    if (!list.data.some(({ id }) => isRemoved(id))) return;
    change(({ data }) => ({ data: data.filter(({ id }) => !isRemoved(id)) }));
  });
  // Another member may restore an item. Deleting it here would then delete it from the board.
  useEffect(
    () =>
      onAnyUpdate(({ changes }) =>
        removeItems((id) => changes[api.kind]?.get(id)?.status === ACTIVE[api.kind]),
      ),
    [onAnyUpdate, removeItems, api.kind],
  );
  // Requests for several items can overlap, so this is a list: if b still runs when a ends, [a, b]
  // becomes [b].
  const [processingIds, setProcessingIds] = useState<readonly string[]>([]);

  const process = async (id: string, request: () => Promise<void> | undefined, errorText: MessageId) => {
    // The next item, or another button of the restored card, is then under the pointer.
    ignoreDoubleClick();
    setProcessingIds((ids) => [...ids, id]);
    try {
      // The item is dropped only after the request has resolved. A rejection skips the next line,
      // so the item stays and the user can try again.
      await request();
      change(({ data }) => ({ data: data.filter((item) => item.id !== id) }));
    } catch (error) {
      captureException(error);
      toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} fallback={errorText} />));
    } finally {
      setProcessingIds((ids) => ids.filter((other) => other !== id));
    }
  };
  const restoreAndSync = async (id: string) => {
    // A sync that started before the restore resolved could miss the restored item. If the restore
    // rejects, no sync is forced and process shows the error.
    await api.restore(id);
    connectivity.forceSync();
  };
  return {
    ...list,
    isSearchEmpty: search === '',
    /** The items that are being restored or deleted. */
    processingIds,
    restore: (id: string) => void process(id, () => restoreAndSync(id), '_.archive.couldNotRestore'),
    remove: (id: string) => void process(id, () => api.remove?.(id), '_.archive.couldNotDelete'),
  };
}
