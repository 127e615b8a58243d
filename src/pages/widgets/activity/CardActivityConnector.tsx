import { type ReactNode, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncCardActivity } from '../../data/activity/useSyncCardActivity';
import { useCardActivityChatOnly } from '../../data/settings/userSettingsKeys';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useDocumentVisibility } from '../../kit/hooks/useDocumentVisibility';
import type { CardActivityFeed } from './CardActivity';

interface CardActivityConnectorProps {
  cardId: string;
  boardId: string | null;
  isVisible: boolean;
  canCommentOnCards?: boolean | undefined;
  children: (feed: CardActivityFeed) => ReactNode;
}

/** Loads a card's feed while it is visible, and passes it to `CardActivity`. */
export function CardActivityConnector({
  cardId,
  boardId,
  isVisible,
  canCommentOnCards = true,
  children,
}: CardActivityConnectorProps) {
  const { locale } = useI18n();
  const [isChatPreferred, setIsChatPreferred] = useCardActivityChatOnly();
  /** The card whose activity is shown although the user prefers to see only comments. */
  const [exception, setException] = useState<{ cardId: string; isOn: boolean }>();
  const isException = exception?.cardId === cardId && exception.isOn;
  const isChatOnly = isChatPreferred && !isException;
  const enabled = useDocumentVisibility() && isVisible;
  const feed = useSyncCardActivity(cardId, locale, { enabled, isChatOnly });

  // The unread mark arrives by sync. The open feed clears it, so it must not wait for the next poll.
  const hasUnreadActivity = useSyncQueryModelById('card', cardId)?.hasUnreadActivity;
  const { loadNewer } = feed;
  useEffect(() => {
    if (hasUnreadActivity) loadNewer();
  }, [hasUnreadActivity, loadNewer]);

  // Its news aren't comments, so the user would look at an empty chat and wonder what is new.
  const isChatEmpty = isChatOnly && !feed.fetching && !feed.canFetchOlder && feed.data.length === 0;
  if (hasUnreadActivity && isChatEmpty && exception?.cardId !== cardId) setException({ cardId, isOn: true });

  return children({
    cardId,
    boardId,
    data: feed.data,
    fetch: feed.loadOlder,
    forceFetch: feed.retry,
    fetching: feed.fetching,
    fetchError: feed.fetchError,
    canFetchMore: feed.canFetchOlder,
    isBackendReady: feed.isBackendCardReady,
    addActivity: feed.addChatActivity,
    isChatOnly,
    toggleChatOnly: () => {
      if (isException) setException({ cardId, isOn: false });
      else setIsChatPreferred(!isChatPreferred);
    },
    readOnly: !canCommentOnCards,
  });
}
