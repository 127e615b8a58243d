/*
 * Joins the store connector to the pane inside a modal, and closes the modal when its card is
 * gone.
 */
import type { CardRecord } from '../../../model/records/CardRecord';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { CardEditPane } from './CardEditPane';
import {
  CardEditPaneCardRecordConnector,
  type CardRecordConnectorProps,
} from './CardEditPaneCardRecordConnector';
import { useDeselectRemovedCard } from './useDeselectRemovedCard';

/**
 * The caller can't pass `children`, because the dialog supplies its own render function.
 */
export interface CardEditPaneModalProps extends Omit<CardRecordConnectorProps, 'card' | 'children'> {
  /** Null closes the dialog. */
  card: CardRecord | null | undefined;
}

/** The card pane as a dialog. Screens use `OpenedCardModal`, which loads it on demand. */
export function CardEditPaneModal({ card: selectedCard = null, ...connectorProps }: CardEditPaneModalProps) {
  const { deselectCard, boardId } = connectorProps;
  // Use the returned card from here on, not `selectedCard`: it decides both whether the modal is
  // visible and what it contains.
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
