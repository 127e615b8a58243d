import { atom, useAtomValue } from 'jotai';
import { useCallback, useEffect, useMemo, useSyncExternalStore } from 'react';
import { useServiceRequest } from '../rest/useServiceRequest';
import type { ActivityItem } from './ActivityUpdate';
import { fetchSyncHttpCardActivity, fetchSyncHttpCardAddChatActivity } from './activityRequests';
import { CardFeed, type LoadedUpdates } from './CardFeed';

/** The number of cards whose comments can still be read offline. */
const REMEMBERED_FEEDS = 200;

/** What the feeds that were open since the application started had loaded, the latest last. */
const closedFeedsAtom = atom(() => new Map<string, LoadedUpdates>());

/** Loads and polls a card's feed while `enabled`. Another card, language or mode starts from an empty list. */
export function useSyncCardActivity(
  cardId: string,
  locale: string,
  { enabled = true, isChatOnly = false } = {},
) {
  const fetchActivity = useServiceRequest(fetchSyncHttpCardActivity);
  const postComment = useServiceRequest(fetchSyncHttpCardAddChatActivity);
  const closedFeeds = useAtomValue(closedFeedsAtom);
  const key = [cardId, locale, isChatOnly].join();
  const feed = useMemo(
    () =>
      new CardFeed(
        (cursor, signal) => fetchActivity(cardId, { ...cursor, locale, chatOnly: isChatOnly }, signal),
        () => closedFeeds.get(key),
      ),
    [fetchActivity, cardId, locale, isChatOnly, closedFeeds, key],
  );
  useEffect(() => {
    if (!enabled) return;
    feed.start();
    return () => {
      feed.stop();
      const loaded = feed.getLoaded();
      if (!loaded) return;
      closedFeeds.delete(key);
      closedFeeds.set(key, loaded);
      const [oldest] = closedFeeds.keys();
      if (oldest && closedFeeds.size > REMEMBERED_FEEDS) closedFeeds.delete(oldest);
    };
  }, [feed, enabled, closedFeeds, key]);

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
