import { type Ref, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { useSyncCompletedCards } from '../../../data/cards/useSyncCompletedCards';
import { useSyncUpdateCards } from '../../../data/cards/useSyncUpdateCards';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { ClearCompletedButton } from '../../../widgets/toolbar/ClearCompletedButton';
import { TasksToolBarExtra } from '../../../widgets/toolbar/TasksToolBarFrame';

/** Offers to archive all completed cards of the board, including those that the filter hides. */
export function ClearCompletedCards({ boardId, ref }: { boardId: string; ref: Ref<HTMLDivElement> }) {
  const cards = useSyncCompletedCards(boardId);
  const updateCards = useSyncUpdateCards();
  const [isConfirming, setIsConfirming] = useState(false);
  if (isConfirming && cards.size === 0) setIsConfirming(false);

  const archive = () => {
    setIsConfirming(false);
    updateCards([...cards.keys()].map((id) => ({ id, key: 'status', value: CardStatus.ARCHIVED })));
  };
  return (
    <>
      {cards.size > 0 && (
        <TasksToolBarExtra ref={ref}>
          <ClearCompletedButton onClick={() => setIsConfirming(true)} />
        </TasksToolBarExtra>
      )}
      <ConfirmModal
        isVisible={isConfirming}
        headerElement={<FormattedMessage id="CardMultiselectionToolbar.archive.title" />}
        mainElement={
          cards.size > 1 ? (
            <FormattedMessage id="BoardRoute.archive.many" values={{ count: cards.size }} />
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
