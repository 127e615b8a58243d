import { uniqBy } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ActivityUpdate } from '../activity/ActivityUpdate';
import type { FeedRange } from '../activity/activityRequests';
import { useSyncNotificationCenter } from './useSyncNotificationCenter';
import { useSyncUserNotifications2 } from './useSyncUserNotifications2';

export type NotificationFilter = 'all' | 'important';

const getId = ({ id }: ActivityUpdate) => id;

/**
 * Loads the user's notifications, newest first, adds new ones as they arrive and clears the unread flag.
 * Nothing more is loaded after `onError`. Remount the caller to start over, also for another filter.
 */
export function useNotificationList(filter: NotificationFilter, onError: (error: unknown) => void) {
  const { locale } = useI18n();
  const { fetch, changeStatus } = useSyncNotificationCenter();
  const { hasUnreadNotifications, dismissUnreadNotifications } = useSyncUserNotifications2();
  const [updates, setUpdates] = useState<readonly ActivityUpdate[]>([]);
  const [status, setStatus] = useState<'idle' | 'loading' | 'error'>('loading');
  const [isLastPage, setIsLastPage] = useState(false);
  // Kept apart from `updates`, so that a dismissed notification is not requested again.
  const loaded = useRef<{ oldest?: number | undefined; newest?: number | undefined }>({});
  const mounted = useRef<AbortSignal>(undefined);

  const load = useStableCallback(async (direction: 'older' | 'newer') => {
    const signal = mounted.current;
    const { oldest, newest } = loaded.current;
    const range: Partial<FeedRange> = direction === 'older' ? { before: oldest } : { after: newest };
    setStatus('loading');
    try {
      const page = await fetch({ ...range, locale, importantOnly: filter === 'important' }, signal);
      signal?.throwIfAborted();
      const [first, last] = [page.data[0]?.creationDate, page.data.at(-1)?.creationDate];
      if (range.after) {
        loaded.current = { oldest, newest: first ?? newest };
        setUpdates((shown) => uniqBy([...page.data, ...shown], getId));
      } else {
        loaded.current = { oldest: last ?? oldest, newest: newest ?? first };
        setUpdates((shown) => uniqBy([...shown, ...page.data], getId));
        setIsLastPage(page.is_last_page);
      }
      if (direction === 'newer' && (page.is_last_page || !range.after)) dismissUnreadNotifications();
      setStatus('idle');
    } catch (error) {
      if (signal?.aborted) return;
      setStatus('error');
      captureException(error);
      onError(error);
    }
  });

  useEffect(() => {
    const controller = new AbortController();
    mounted.current = controller.signal;
    void load('older');
    return () => controller.abort();
  }, [load]);

  useEffect(() => {
    if (hasUnreadNotifications && status === 'idle') void load('newer');
  }, [hasUnreadNotifications, status, load]);

  const replace = useStableCallback((changed: ActivityUpdate) =>
    setUpdates((shown) => shown.map((update) => (update.id === changed.id ? changed : update))),
  );
  const saveStatus = (id: string, newStatus: ActivityUpdateStatus) =>
    changeStatus({ userUpdateIds: [id], status: newStatus }).catch(captureException);

  return {
    updates,
    status,
    canLoadMore: !isLastPage && status !== 'error',
    loadMore: () => void (status === 'idle' && load('older')),
    replace,
    interact: useStableCallback((update: ActivityUpdate) => {
      if (update.status === ActivityUpdateStatus.Interacted) return;
      replace({ ...update, status: ActivityUpdateStatus.Interacted });
      void saveStatus(update.id, ActivityUpdateStatus.Interacted);
    }),
    dismiss: useStableCallback(({ id }: ActivityUpdate) => {
      setUpdates((shown) => shown.filter((update) => update.id !== id));
      void saveStatus(id, ActivityUpdateStatus.Deleted);
    }),
  };
}
