import { Users } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { ignoreAbortedByUser, useUpdateCardsIsChecked } from '../../../data/cards/useUpdateCardsIsChecked';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { BoardName } from '../../../widgets/boardIcon/BoardName';
import { MyDayFollowUp } from './MyDayFollowUp';

interface MyDayCardFollowUpProps {
  card: CardRecord;
  board: BoardRecord;
  tabIndex: number | undefined;
  onClose: () => void;
}

/** Asks whether the card of a checked entry is also complete for the rest of its board. */
export function MyDayCardFollowUp({ card, board, tabIndex, onClose }: MyDayCardFollowUpProps) {
  const updateCardsIsChecked = useUpdateCardsIsChecked();
  const accept = () => {
    onClose();
    updateCardsIsChecked([card.id], true).catch(ignoreAbortedByUser);
  };
  return (
    <MyDayFollowUp
      caption={
        <>
          <Users className="u-small-icon" aria-hidden />
          <span className="u-cut" dir="auto">
            {card.name}
          </span>
        </>
      }
      question={
        <FormattedMessage
          id="MyDayEntryCard.mark-as-completed"
          values={{ boardName: <BoardName board={board} /> }}
        />
      }
    >
      {/* It also gets the focus after a click on the checkbox, when Enter must not complete the card for everyone. */}
      <ButtonRounded size="small" theme="secondary" data-row-focus tabIndex={tabIndex} onClick={onClose}>
        <FormattedMessage id="_.buttons.no" />
      </ButtonRounded>
      <ButtonRounded size="small" tabIndex={tabIndex} onClick={accept}>
        <FormattedMessage id="_.buttons.yes" />
      </ButtonRounded>
    </MyDayFollowUp>
  );
}
