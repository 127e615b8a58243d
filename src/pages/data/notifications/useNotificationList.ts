/*
 * Combines a paged list with the user's unread flag. While the flag is set and no request is
 * running, an effect refreshes the list, and the page callback clears the flag once a reply shows
 * that nothing newer is left. Changes by the user are made in the loaded list first and then sent
 * to the service.
 */
import { useCallback, useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ActivityUpdate } from '../activity/ActivityUpdate';
import { type FetchPage, usePagedList } from '../rest/usePagedList';
import { useSyncNotificationCenter } from './useSyncNotificationCenter';
import { useSyncUserNotifications2 } from './useSyncUserNotifications2';

export type NotificationFilter = 'all' | 'important';

/**
 * Loads the user's notifications, newest first, adds new ones as they arrive and clears the unread flag.
 * Nothing more is loaded after `onError`.
 */
export function useNotificationList(filter: NotificationFilter, onError: (error: unknown) => void) {
  const { locale } = useI18n();
  const { fetch, changeStatus } = useSyncNotificationCenter();
  const { hasUnreadNotifications, dismissUnreadNotifications } = useSyncUserNotifications2();
  const list = usePagedList(
    useCallback<FetchPage<ActivityUpdate>>(
      async (range, signal) => {
        // The range is spread first, so that the locale and the filter of this hook win.
        const page = await fetch({ ...range, locale, importantOnly: filter === 'important' }, signal);
        // Without this, a cancelled request could still clear the unread flag below.
        signal.throwIfAborted();
        // With `range.after`, an empty or last page clears the flag, and a full one leaves it set,
        // so that another refresh follows. Without it, only an empty list clears the flag, and an
        // empty page of older notifications (`range.before`) does not.
        const isEmpty = page.data.length === 0;
        // The first page is followed by a refresh, which clears the flag once the notifications are shown.
        if (range.after ? isEmpty || page.is_last_page : isEmpty && !range.before)
          dismissUnreadNotifications();
        return page;
      },
      [fetch, locale, filter, dismissUnreadNotifications],
    ),
  );
  const { fetching, fetchError, error, refresh, change } = list;

  // The flag may be set during a request. As `fetching` is a dependency, the refresh then starts
  // when that request ends.
  useEffect(() => {
    if (hasUnreadNotifications && !fetching) refresh();
  }, [hasUnreadNotifications, fetching, refresh]);

  // The stable callback keeps a new `onError` function from reporting the same error again.
  const handleError = useStableCallback(onError);
  useEffect(() => {
    if (fetchError) handleError(error);
  }, [fetchError, error, handleError]);

  // The notification keeps its place in the list. If its ID is not loaded, the contents stay the
  // same.
  const replace = useStableCallback((changed: ActivityUpdate) =>
    change(({ data }) => ({ data: data.map((update) => (update.id === changed.id ? changed : update)) })),
  );
  // The list has already changed when this runs. A failure is only reported, and the change in the
  // list stays.
  const saveStatus = (id: string, newStatus: ActivityUpdateStatus) =>
    changeStatus({ userUpdateIds: [id], status: newStatus }).catch(captureException);

  return {
    updates: list.data,
    /** Whether a request is running, or none will follow because one has failed. */
    isBusy: fetching || fetchError,
    canLoadMore: list.canFetchMore && !fetchError,
    loadMore: list.fetch,
    replace,
    interact: useStableCallback((update: ActivityUpdate) => {
      // A second click on the same notification needs no request.
      if (update.status === ActivityUpdateStatus.Interacted) return;
      replace({ ...update, status: ActivityUpdateStatus.Interacted });
      void saveStatus(update.id, ActivityUpdateStatus.Interacted);
    }),
    dismiss: useStableCallback(({ id }: ActivityUpdate) => {
      change(({ data }) => ({ data: data.filter((update) => update.id !== id) }));
      void saveStatus(id, ActivityUpdateStatus.Deleted);
    }),
  };
}
