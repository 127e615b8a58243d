import { useLayoutEffect, useRef } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { BackdropModal } from '../../kit/modals/BackdropModal';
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
export function CardEditPaneModal({ card, ...connectorProps }: CardEditPaneModalProps) {
  const { deselectCard } = connectorProps;
  useDeselectRemovedCard(card?.id ?? null, deselectCard);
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
 * Otherwise, the pane would open by itself if the card returned.
 */
function useDeselectRemovedCard(cardId: string | null, deselectCard: () => void): void {
  const { read } = useSyncContext();
  const openId = useRef<string>(null);
  const deselect = useStableCallback(deselectCard);
  useLayoutEffect(() => {
    const isRemoved = cardId === null && openId.current !== null && !read().card.has(openId.current);
    openId.current = cardId;
    if (isRemoved) deselect();
  }, [cardId, read, deselect]);
}
