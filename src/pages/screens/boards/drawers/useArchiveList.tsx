import { useCallback, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { captureException } from '../../../../model/utils/captureException';
import type { ArchiveRange } from '../../../data/boards/archiveRequests';
import type { Page } from '../../../data/rest/RecordData';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { type FetchPage, type PagedItem, usePagedList } from '../../../data/rest/usePagedList';
import { useSyncConnectivityContext } from '../../../data/store/SyncConnectivityContext';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';

interface ArchiveApi<Item> {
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
  const { change, ...list } = usePagedList(
    useCallback<FetchPage<Item>>(
      ({ before }, signal) => api.fetch(boardId, { before, search }, signal),
      [api, boardId, search],
    ),
  );
  const [processingIds, setProcessingIds] = useState<readonly string[]>([]);

  const process = async (id: string, request: () => Promise<void> | undefined, errorText: MessageId) => {
    // The next item, or another button of the restored card, is then under the pointer.
    ignoreDoubleClick();
    setProcessingIds((ids) => [...ids, id]);
    try {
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
