import { useAtomValue } from 'jotai';
import { useLayoutEffect, useRef, useState } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { ownExitsAtom } from '../../data/boards/ownExits';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useDeselectRemovedTask } from '../../navigation/routes/navigationHooks';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { closedPlaceNotification } from '../closedPlaces/closedPlaceNotification';
import { CardEditPane } from './CardEditPane';
import {
  CardEditPaneCardRecordConnector,
  type CardRecordConnectorProps,
} from './CardEditPaneCardRecordConnector';

export interface CardEditPaneModalProps extends Omit<CardRecordConnectorProps, 'card' | 'children'> {
  /** Null closes the dialog. */
  card: CardRecord | null | undefined;
}

/** The card pane as a dialog. Screens use `OpenedCardModal`, which loads it on demand. */
export function CardEditPaneModal({ card: selectedCard = null, ...connectorProps }: CardEditPaneModalProps) {
  const { deselectCard, boardId } = connectorProps;
  const card = useDeselectRemovedCard(selectedCard, boardId, deselectCard);
  return (
    <BackdropModal isVisible={!!card} onClose={deselectCard}>
      {card && (
        <CardEditPaneCardRecordConnector {...connectorProps} card={card}>
          {(paneProps) => <CardEditPane {...paneProps} closeModal={deselectCard} />}
        </CardEditPaneCardRecordConnector>
      )}
    </BackdropModal>
  );
}

/**
 * Deselects the open card when it leaves the store, for example because somebody has moved it to another board.
 * Otherwise, the pane would open by itself if the card returned. It does so for a moment if the closing pane saves what
 * the user was typing, so null is returned for it until the URL has changed.
 */
function useDeselectRemovedCard(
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
  const [lastId, setLastId] = useState(cardId);
  const [removedId, setRemovedId] = useState<string | null>(null);
  if (cardId !== lastId) {
    setLastId(cardId);
    if (cardId === null && lastId !== null && !read().card.has(lastId)) setRemovedId(lastId);
  } else if (removedId !== null && removedId !== selectedTaskId) {
    setRemovedId(null);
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
  const deselect = useStableCallback(() => {
    if (selectedTaskId === removedId) deselectInUrl();
    else deselectCard();
  });
  useLayoutEffect(() => {
    if (removedId === null) return;
    deselect();
    const { user, board } = read();
    // The store is also empty after a sign-out.
    if (!lastCard.current || user.size === 0 || ownExits.delete(removedId)) return;
    const reason = board.has(lastCard.current.boardId ?? '') ? 'taskGone' : 'noAccess';
    toasts.set(closedPlaceNotification(reason, lastCard.current, client));
  }, [removedId, deselect, client, read, toasts, ownExits]);
  return cardId === removedId ? null : card;
}
