import { useLayoutEffect, useState } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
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
  const { deselectCard } = connectorProps;
  const card = useDeselectRemovedCard(selectedCard, deselectCard);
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
function useDeselectRemovedCard(card: CardRecord | null, deselectCard: () => void): CardRecord | null {
  const { read } = useSyncContext();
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
  const deselect = useStableCallback(deselectCard);
  useLayoutEffect(() => {
    if (removedId !== null) deselect();
  }, [removedId, deselect]);
  return cardId === removedId ? null : card;
}
