import type { CardRecord } from '../../../../model/records/CardRecord';
import {
  CardIndicatorAssignees,
  type CardIndicatorAssigneesProps,
} from '../../assignees/CardIndicatorAssignees';
import { useAssignCard } from '../../assignees/useAssignCard';

interface CardOwnersIndicatorProps
  extends Pick<CardIndicatorAssigneesProps, 'isEditable' | 'tabIndex' | 'maxMembers' | 'size'> {
  card: CardRecord;
}

/** The assignee indicator for a card's own assignees, which writes the picker's result to the card. */
export function CardOwnersIndicator({ card, ...props }: CardOwnersIndicatorProps) {
  const assign = useAssignCard(card.id);
  return (
    <CardIndicatorAssignees
      {...props}
      withAssignButton
      sectionId={card.sectionId}
      owners={card.owners}
      onChange={assign}
    />
  );
}
