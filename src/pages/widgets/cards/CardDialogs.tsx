import type { CardRecord } from '../../../model/records/CardRecord';
import { useSyncUpdateCardDates } from '../../data/cards/useSyncUpdateCardDates';
import { useNow2 } from '../../kit/hooks/useNow2';
import { CardAssigneeManagerModal } from '../assignees/CardAssigneeManagerModal';
import { TeamsTagsTooltipModal } from '../boardTags/TeamsTagsTooltipModal';
import { CardDueDateModal } from '../cardDates/CardDueDateModal';
import { useCardDates } from '../cardDates/useCardDates';

export type CardDialog = 'dates' | 'assign' | 'tags';

interface CardDialogsProps {
  card: CardRecord;
  boardId: string;
  /** Only for users who may edit the card. */
  isShown: (dialog: CardDialog) => boolean;
  onClose: () => void;
}

/** The dialogs in which the items of a card's menu change the card. */
export function CardDialogs({ card, boardId, isShown, onClose }: CardDialogsProps) {
  const now = useNow2();
  const dates = useCardDates(card);
  const updateDates = useSyncUpdateCardDates();
  return (
    <>
      <CardDueDateModal
        {...dates}
        isVisible={isShown('dates')}
        showDuration
        now={now}
        boardId={boardId}
        defaultSectionId={card.sectionId}
        onChange={(changed) => updateDates(card.id, changed)}
        onClose={onClose}
      />
      <CardAssigneeManagerModal
        isVisible={isShown('assign')}
        boardId={boardId}
        card={card}
        onClose={onClose}
      />
      <TeamsTagsTooltipModal
        isVisible={isShown('tags')}
        boardId={boardId}
        card={card}
        isEditable
        onClose={onClose}
      />
    </>
  );
}
