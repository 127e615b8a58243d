import { union } from 'es-toolkit';
import { memo } from 'react';
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useUserId } from '../../../auth/useUserId';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useSyncContext } from '../../../data/store/SyncContext';
import { AddCard } from '../../../widgets/quickAdd/card/AddCard';
import type { NewCardInput, NewCardLines } from '../../../widgets/quickAdd/card/NewCardInput';
import { useQuickAddCard } from '../../../widgets/quickAdd/card/useQuickAddCard';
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
  const analytics = useAnalytics();
  const { read } = useSyncContext();
  const quickAdd = useQuickAddCard();
  const createCard = useSyncCreateCard();
  const owners = [useUserId()];
  const getColumnDay = () => {
    const date = columns.getDueDate(groupId);
    return date === null ? null : { date, hasTime: false };
  };

  const add = (input: NewCardInput) => {
    const dueDate = input.dueDate ?? getColumnDay();
    onAdded(quickAdd({ ...input, dueDate, assignees: union(input.assignees, owners) }).id);
  };
  const addLines = ({ lines, sectionId }: NewCardLines) => {
    const day = getColumnDay();
    const dueDate = day && cardRecordDueDateToString(day);
    const [first] = lines.map((name) => createCard({ name, sectionId, owners, dueDate }));
    if (first) onAdded(first.id);
    analytics?.track('added_multiple', {
      extra_str1: 'card',
      extra_str2: read().section.get(sectionId)?.boardId ?? '',
      extra_str3: columns.source,
      extra_double1: lines.length,
    });
  };
  return (
    <ColumnDayContext value={() => columns.getDueDate(groupId)}>
      <AddCard initialAssignees={owners} onAdd={add} onAddMultiline={addLines} />
    </ColumnDayContext>
  );
});
