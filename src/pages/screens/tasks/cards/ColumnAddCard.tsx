import { union } from 'es-toolkit';
import { memo } from 'react';
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useUserId } from '../../../auth/useUserId';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import { AddCard } from '../../../widgets/quickAdd/card/AddCard';
import type { NewCardInput, NewCardLines } from '../../../widgets/quickAdd/card/NewCardInput';
import { useQuickAddCard } from '../../../widgets/quickAdd/card/useQuickAddCard';
import { useQuickAddCardLines } from '../../../widgets/quickAdd/card/useQuickAddCardLines';
import { ColumnDayContext } from '../../../widgets/smartType/dates/columnDay';
import type { TimeColumns } from '../columns/MulticolumnTasksByTime';

interface ColumnAddCardProps {
  groupId: string;
  columns: TimeColumns;
  /** The view's filter, which may hide the new card. */
  filter: ((card: CardRecord) => boolean) | undefined;
  /** Called for a card that is shown. For pasted lines, this is the first one. */
  onAdded: (cardId: string) => void;
}

/** The quick-add bar of a column. Its cards are assigned to the user, and by default due on the column's day. */
export const ColumnAddCard = memo(function ColumnAddCard({
  groupId,
  columns,
  filter,
  onAdded,
}: ColumnAddCardProps) {
  const reportHiddenCard = useReportHiddenItem(filter);
  const quickAdd = useQuickAddCard();
  const quickAddLines = useQuickAddCardLines(columns.source);
  const owners = [useUserId()];
  const getColumnDay = () => {
    const date = columns.getDueDate(groupId);
    return date === null ? null : { date, hasTime: false };
  };

  const show = (card: CardRecord) => {
    if (!reportHiddenCard(card)) onAdded(card.id);
  };
  const add = (input: NewCardInput) => {
    const dueDate = input.dueDate ?? getColumnDay();
    show(quickAdd({ ...input, dueDate, assignees: union(input.assignees, owners) }));
  };
  const addLines = (input: NewCardLines) => {
    const day = getColumnDay();
    const first = quickAddLines(input, { owners, dueDate: day && cardRecordDueDateToString(day) });
    if (first) show(first);
  };
  return (
    <ColumnDayContext value={() => columns.getDueDate(groupId)}>
      <AddCard initialAssignees={owners} onAdd={add} onAddMultiline={addLines} />
    </ColumnDayContext>
  );
});
