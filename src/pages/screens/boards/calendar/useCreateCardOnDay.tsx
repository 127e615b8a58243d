import { useState } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { NewCardModal } from '../../../widgets/boardCalendar/NewCardModal';
import { useOfferSection } from '../sections/useOfferSection';

/**
 * Opens the dialog for a new card that is due on a day. On a board without sections, it first offers to add one.
 * Render the `dialogs`.
 */
export function useCreateCardOnDay(
  boardId: string,
  sections: readonly SectionRecord[],
  onCardAdd: (card: CardRecord) => void,
) {
  const { offerSection, dialog } = useOfferSection(boardId, sections);
  const [day, setDay] = useState<Date | null>(null);
  const sectionId = sections[0]?.id;

  const start = useStableCallback((date: Date) => {
    if (sectionId === undefined) offerSection(() => setDay(date));
    else setDay(date);
  });
  const draft = day && sectionId !== undefined ? { dueDate: day, sectionId, owners: [], tags: [] } : null;
  const dialogs = (
    <>
      {dialog}
      <NewCardModal
        boardId={boardId}
        draft={draft}
        onClose={(card) => {
          setDay(null);
          if (card) onCardAdd(card);
        }}
      />
    </>
  );
  return { start, dialogs };
}
