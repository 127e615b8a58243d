/*
 * Turns what is entered in the quick-add bar into cards of one section. A single entry and a batch
 * of pasted lines both end in `handleAdd`, which informs the column and then the onboarding tour.
 */
import { memo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useTourProgress } from '../../../widgets/onboardingTour/useTourProgress';
import { AddCard } from '../../../widgets/quickAdd/card/AddCard';
import type { NewCardLines } from '../../../widgets/quickAdd/card/NewCardInput';
import { useQuickAddCard } from '../../../widgets/quickAdd/card/useQuickAddCard';
import { useQuickAddCardLines } from '../../../widgets/quickAdd/card/useQuickAddCardLines';

interface SectionAddCardProps {
  sectionId: string;
  disabled: boolean;
  /** For pasted lines, this is called with the first card only. */
  onCardAdd: (card: CardRecord) => void;
}

/** The quick-add bar at the foot of a section. */
export const SectionAddCard = memo(function SectionAddCard({
  sectionId,
  disabled,
  onCardAdd,
}: SectionAddCardProps) {
  const quickAdd = useQuickAddCard();
  const quickAddLines = useQuickAddCardLines('board');
  const tour = useTourProgress();
  // Three pasted lines lead to one call, with the first card, so the column reveals the start of
  // the batch.
  const handleAdd = (card: CardRecord) => {
    onCardAdd(card);
    tour.onCardAdded(card.id);
  };
  const addLines = (input: NewCardLines) => {
    // The result can be empty, in which case neither the column nor the tour is told anything.
    const first = quickAddLines(input);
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
