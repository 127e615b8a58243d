import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthService } from '../../auth/useAuthService';
import type { AuthToken } from '../../data/rest/makeRequest';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { getBoardUrl, getCardUrl } from '../../navigation/routes/urls';

/** How long, in milliseconds, a card that the store lacks may take to arrive. */
const SYNC_TIMEOUT = 3000;

interface CardLink {
  readonly cardId: string;
  readonly withActivity: boolean;
}

/** Opens the boards and cards that deep links name, without filters, which might hide them. */
export function BoardDeepLinks(): null {
  const navigate = useNavigate();
  const openCard = useOpenCard();
  useDeepLink('opencard', (cardId) => openCard({ cardId, withActivity: false }));
  useDeepLink('opencardactivity', (cardId) => openCard({ cardId, withActivity: true }));
  useDeepLink('openboard', (id) => navigate(getBoardUrl('', id)));
  useDeepLink('openboardactivity', (id) => navigate(getBoardUrl('', id, { activityId: true })));
  useDeepLink('boardmembers', (id) => navigate(getBoardUrl('', id, { members: true })));
  useDeepLink('boardtags', (id) => navigate(getBoardUrl('', id, { tags: true })));
  return null;
}

/**
 * A card gets a new ID when it moves to another board, which a link that was copied before doesn't know. The service
 * still finds the card's feed, where every entry except comments names the card by its present ID.
 */
async function findMovedCard(authToken: AuthToken, cardId: string): Promise<string | null> {
  const { fetchSyncHttpCardActivity } = await import('../../data/activity/activityRequests');
  const { data } = await fetchSyncHttpCardActivity(authToken, cardId, { locale: 'en', limit: 100 });
  return (
    data.flatMap(({ isChat, text }) => (isChat ? [] : text)).find(({ type }) => type === 'card')?.id ?? null
  );
}

/**
 * A push notification can name a card that was created since the last sync, because the application syncs only
 * now and then while it is in the background. The returned function therefore waits for a missing card.
 */
function useOpenCard(): (link: CardLink) => void {
  const navigate = useNavigate();
  const analytics = useAnalytics();
  const auth = useAuthService();
  const toasts = useMiniToastNotifications();
  const { read, onAnyUpdate } = useSyncContext();
  const { forceSync, getIsOnline } = useSyncConnectivityContext();
  const [awaited, setAwaited] = useState<CardLink | null>(null);

  const openIfFound = useStableCallback(({ cardId, withActivity }: CardLink): boolean => {
    const { card, section, board } = read();
    const sectionId = card.get(cardId)?.sectionId ?? '';
    const boardId = section.get(sectionId)?.boardId ?? '';
    if (!board.has(boardId)) return false;
    setAwaited(null);
    analytics?.track(withActivity ? 'card_activity_opened' : 'card_opened', {
      extra_str1: cardId,
      extra_str2: 'deeplink',
    });
    void navigate(getCardUrl('', boardId, cardId, false, withActivity));
    return true;
  });
  const giveUp = useStableCallback(() => {
    setAwaited(null);
    toasts.set(briefNotification('ERROR', <FormattedMessage id="_.deeplinks.taskNotFound" />));
  });

  useEffect(() => {
    if (!awaited || openIfFound(awaited)) return;
    const stopListening = onAnyUpdate(() => {
      if (openIfFound(awaited)) stopListening();
    });
    const timer = setTimeout(giveUp, SYNC_TIMEOUT);
    return () => {
      stopListening();
      clearTimeout(timer);
    };
  }, [awaited, onAnyUpdate, openIfFound, giveUp]);

  return (link) => {
    if (openIfFound(link)) return;
    if (!getIsOnline()) return giveUp();
    setAwaited(link);
    forceSync();
    findMovedCard(auth.getAuthToken(), link.cardId).then(
      (cardId) => cardId && setAwaited((current) => (current === link ? { ...link, cardId } : current)),
      // The service doesn't know the card either, and the user is told so once the time has run out.
      () => {},
    );
  };
}
