/*
 * Offers to archive a set of completed cards. The button opens a confirmation, and accepting it
 * updates the status of the cards and announces how many were cleared. The cards come from the
 * caller and may change while the question is open.
 */
import { type Ref, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { CardStatus } from '../../../model/enums/CardStatus';
import { useSyncUpdateCards } from '../../data/cards/useSyncUpdateCards';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { announce } from '../../kit/utils/announce';
import { ClearCompletedButton } from './ClearCompletedButton';
import { TasksToolBarExtra } from './TasksToolBarFrame';

interface ClearCompletedCardsProps {
  /** The completed cards that the user may archive. Without any, the button is hidden. */
  cardIds: readonly string[];
  /** Called when the confirmation opens. */
  onAsk?: (() => void) | undefined;
  /**
   * Attached to the button's container, so it is unset while there are no cards.
   */
  ref: Ref<HTMLDivElement>;
}

/** A toolbar button that archives completed cards after a confirmation. */
export function ClearCompletedCards({ cardIds, onAsk, ref }: ClearCompletedCardsProps) {
  const { formatMessage } = useI18n();
  const updateCards = useSyncUpdateCards();
  const [isConfirming, setIsConfirming] = useState(false);
  const count = cardIds.length;
  // Closes the question if its last card disappears meanwhile. Otherwise it would ask about no
  // cards. Setting state during rendering is fine here, because the condition is false in the
  // render that follows.
  if (isConfirming && count === 0) setIsConfirming(false);

  const ask = () => {
    onAsk?.();
    setIsConfirming(true);
  };
  const archive = () => {
    setIsConfirming(false);
    // Archives the cards of the latest render, which may differ from those present when the
    // question opened. All changes go into one call.
    updateCards(cardIds.map((id) => ({ id, key: 'status', value: CardStatus.ARCHIVED })));
    announce(formatMessage('_.announcements.cleared', { count }));
  };
  return (
    <>
      {count > 0 && (
        <TasksToolBarExtra ref={ref}>
          <ClearCompletedButton onClick={ask} />
        </TasksToolBarExtra>
      )}
      <ConfirmModal
        isVisible={isConfirming}
        headerElement={<FormattedMessage id="CardMultiselectionToolbar.archive.title" />}
        mainElement={
          count > 1 ? (
            <FormattedMessage id="BoardRoute.archive.many" values={{ count }} />
          ) : (
            <FormattedMessage id="BoardRoute.archive.one" />
          )
        }
        declineElement={<FormattedMessage id="_.buttons.cancel" />}
        acceptElement={<FormattedMessage id="_.buttons.archive" />}
        onDecline={() => setIsConfirming(false)}
        onAccept={archive}
      />
    </>
  );
}
