import { union } from 'es-toolkit';
import { memo } from 'react';
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { useUserId } from '../../../auth/useUserId';
import { AddCard } from '../../../widgets/quickAdd/card/AddCard';
import type { NewCardInput, NewCardLines } from '../../../widgets/quickAdd/card/NewCardInput';
import { useQuickAddCard } from '../../../widgets/quickAdd/card/useQuickAddCard';
import { useQuickAddCardLines } from '../../../widgets/quickAdd/card/useQuickAddCardLines';
import { ColumnDayContext } from '../../../widgets/smartType/dates/columnDay';
import type { TimeColumns } from '../columns/MulticolumnTasksByTime';

interface ColumnAddCardProps {
  groupId: string;
  columns: TimeColumns;
  /** For pasted lines, this is called with the first card only. */
  onAdded: (cardId: string) => void;
}

/** The quick-add bar of a column. Its cards are assigned to the user, and by default due on the column's day. */
export const ColumnAddCard = memo(function ColumnAddCard({ groupId, columns, onAdded }: ColumnAddCardProps) {
  const quickAdd = useQuickAddCard();
  const quickAddLines = useQuickAddCardLines(columns.source);
  const owners = [useUserId()];
  const getColumnDay = () => {
    const date = columns.getDueDate(groupId);
    return date === null ? null : { date, hasTime: false };
  };

  const add = (input: NewCardInput) => {
    const dueDate = input.dueDate ?? getColumnDay();
    onAdded(quickAdd({ ...input, dueDate, assignees: union(input.assignees, owners) }).id);
  };
  const addLines = (input: NewCardLines) => {
    const day = getColumnDay();
    const first = quickAddLines(input, { owners, dueDate: day && cardRecordDueDateToString(day) });
    if (first) onAdded(first.id);
  };
  return (
    <ColumnDayContext value={() => columns.getDueDate(groupId)}>
      <AddCard initialAssignees={owners} onAdd={add} onAddMultiline={addLines} />
    </ColumnDayContext>
  );
});
