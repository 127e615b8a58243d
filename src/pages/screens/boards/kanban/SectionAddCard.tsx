import { memo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { useTourProgress } from '../../../widgets/onboardingTour/useTourProgress';
import { AddCard } from '../../../widgets/quickAdd/card/AddCard';
import type { NewCardLines } from '../../../widgets/quickAdd/card/NewCardInput';
import { useQuickAddCard } from '../../../widgets/quickAdd/card/useQuickAddCard';

interface SectionAddCardProps {
  sectionId: string;
  boardId: string;
  disabled: boolean;
  /** For pasted lines, this is called with the first card only. */
  onCardAdd: (card: CardRecord) => void;
}

/** The quick-add bar at the foot of a section. */
export const SectionAddCard = memo(function SectionAddCard({
  sectionId,
  boardId,
  disabled,
  onCardAdd,
}: SectionAddCardProps) {
  const analytics = useAnalytics();
  const quickAdd = useQuickAddCard();
  const createCard = useSyncCreateCard();
  const tour = useTourProgress();
  const handleAdd = (card: CardRecord) => {
    onCardAdd(card);
    tour.onCardAdded(card.id);
  };
  const addLines = ({ lines }: NewCardLines) => {
    const [first] = lines.map((name) => createCard({ name, sectionId }));
    analytics?.track('added_multiple', {
      extra_str1: 'card',
      extra_str2: boardId,
      extra_str3: 'board',
      extra_double1: lines.length,
    });
    if (first) handleAdd(first);
  };
  return (
    <AddCard
      sectionId={sectionId}
      disabled={disabled}
      onAdd={(input) => handleAdd(quickAdd(input))}
      onAddMultiline={addLines}
    />
  );
});
