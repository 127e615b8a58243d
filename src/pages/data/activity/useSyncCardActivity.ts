import { useCallback, useEffect, useMemo, useSyncExternalStore } from 'react';
import { useServiceRequest } from '../rest/useServiceRequest';
import type { ActivityItem } from './ActivityUpdate';
import { fetchSyncHttpCardActivity, fetchSyncHttpCardAddChatActivity } from './activityRequests';
import { CardFeed } from './CardFeed';

/** Loads and polls a card's feed while `enabled`. Another card, language or mode starts from an empty list. */
export function useSyncCardActivity(
  cardId: string,
  locale: string,
  { enabled = true, isChatOnly = false } = {},
) {
  const fetchActivity = useServiceRequest(fetchSyncHttpCardActivity);
  const postComment = useServiceRequest(fetchSyncHttpCardAddChatActivity);
  const feed = useMemo(
    () =>
      new CardFeed((cursor, signal) =>
        fetchActivity(cardId, { ...cursor, locale, chatOnly: isChatOnly }, signal),
      ),
    [fetchActivity, cardId, locale, isChatOnly],
  );
  useEffect(() => {
    if (!enabled) return;
    feed.start();
    return () => feed.stop();
  }, [feed, enabled]);

  /** Rejects if the comment could not be posted. */
  const addChatActivity = useCallback(
    async (content: readonly ActivityItem[], commentId?: string) => {
      const update = await postComment(cardId, content, commentId);
      feed.add([update]);
      return update;
    },
    [postComment, cardId, feed],
  );

  const { loadOlder, loadNewer, retry } = feed;
  return {
    ...useSyncExternalStore(feed.subscribe, feed.getState),
    loadOlder,
    loadNewer,
    retry,
    addChatActivity,
  };
}
