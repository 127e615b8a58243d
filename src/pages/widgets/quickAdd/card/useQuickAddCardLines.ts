import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { NewCardLines } from './NewCardInput';
import { useLateCardDate } from './useLateCardDate';

/**
 * Returns a function that creates a card for each line pasted into a quick-add bar, at the end of the section, and
 * returns the first one. `source` is the view's name in analytics.
 */
export function useQuickAddCardLines(
  source: string,
): (
  input: NewCardLines,
  defaults?: Partial<Pick<CardRecord, 'owners' | 'dueDate'>>,
) => CardRecord | undefined {
  const analytics = useAnalytics();
  const { read } = useSyncContext();
  const createCard = useSyncCreateCard();
  const detectDate = useLateCardDate();
  return useStableCallback(({ lines, sectionId }, defaults) => {
    const columnDay = defaults?.dueDate ? cardDueDateFromString(defaults.dueDate).date : null;
    const [first] = lines.map((name) => {
      const card = createCard({ ...defaults, name, sectionId });
      detectDate({ id: card.id, text: name, ignoredQuery: null, columnDay });
      return card;
    });
    analytics?.track('added_multiple', {
      extra_str1: 'card',
      extra_str2: read().section.get(sectionId)?.boardId ?? '',
      extra_str3: source,
      extra_double1: lines.length,
    });
    return first;
  });
}
