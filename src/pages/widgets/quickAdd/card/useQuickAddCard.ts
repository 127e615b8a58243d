import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { NewCardInput } from './NewCardInput';

/** Returns a function that creates the card submitted by a quick-add bar, at the end of its section. */
export function useQuickAddCard(): (input: NewCardInput) => CardRecord {
  const analytics = useAnalytics();
  const createCard = useSyncCreateCard();
  return useStableCallback(({ dueDate, assignees, ...fields }: NewCardInput) => {
    const card = createCard({
      ...fields,
      owners: assignees,
      dueDate: dueDate && cardRecordDueDateToString(dueDate),
    });
    analytics?.track('added_card');
    return card;
  });
}
