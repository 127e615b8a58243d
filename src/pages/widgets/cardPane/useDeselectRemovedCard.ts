import { useAtomValue } from 'jotai';
import { useLayoutEffect, useRef, useState } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { ownExitsAtom } from '../../data/boards/ownExits';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useDeselectRemovedTask } from '../../navigation/routes/navigationHooks';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { closedPlaceNotification } from '../closedPlaces/closedPlaceNotification';

/**
 * Deselects the open card when it leaves the store, for example because somebody has moved it to another board.
 * Otherwise, the pane would open by itself if the card returned. It does so for a moment if the closing pane saves what
 * the user was typing, so null is returned for it until the URL has changed. My Calendar opens cards without a URL.
 */
export function useDeselectRemovedCard(
  card: CardRecord | null,
  boardId: string | null | undefined,
  deselectCard: () => void,
): CardRecord | null {
  const client = useSyncContext();
  const { read } = client;
  const toasts = useMiniToastNotifications();
  const ownExits = useAtomValue(ownExitsAtom);
  const { selectedTaskId } = useRouteParams();
  const cardId = card?.id ?? null;
  const current = { id: cardId, isInUrl: cardId === selectedTaskId };
  const [last, setLast] = useState(current);
  const [removed, setRemoved] = useState<typeof current | null>(null);
  if (cardId !== last.id) {
    setLast(current);
    if (cardId === null && last.id !== null && !read().card.has(last.id)) setRemoved(last);
  } else if (removed?.isInUrl && removed.id !== selectedTaskId) {
    setRemoved(null);
  }
  const lastCard = useRef<{ id: string; name: string; boardId: string | null | undefined }>(undefined);
  useLayoutEffect(() => {
    if (!card) return;
    lastCard.current = {
      id: card.id,
      name: card.name,
      boardId: read().section.get(card.sectionId ?? '')?.boardId ?? boardId ?? lastCard.current?.boardId,
    };
  }, [card, boardId, read]);
  const deselectInUrl = useDeselectRemovedTask();
  const deselect = useStableCallback(deselectCard);
  useLayoutEffect(() => {
    if (!removed?.id) return;
    if (removed.isInUrl) {
      deselectInUrl();
    } else {
      deselect();
      setRemoved(null);
    }
    const { user, board } = read();
    // The store is also empty after a sign-out.
    if (!lastCard.current || user.size === 0 || ownExits.delete(removed.id)) return;
    const reason = board.has(lastCard.current.boardId ?? '') ? 'taskGone' : 'noAccess';
    toasts.set(closedPlaceNotification(reason, lastCard.current, client));
  }, [removed, deselect, deselectInUrl, client, read, toasts, ownExits]);
  return cardId === removed?.id ? null : card;
}
