import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { NewCardModal } from '../../../widgets/boardCalendar/NewCardModal';
import { SectionsTooltip } from '../sections/SectionsTooltip';

const ADD = 'ADD';

/**
 * Opens the dialog for a new card that is due on a day. On a board without sections, it first offers to add one.
 * Render the `dialogs`.
 */
export function useCreateCardOnDay(boardId: string, sections: readonly SectionRecord[]) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const [day, setDay] = useState<Date | null>(null);
  const [isAddingSection, setIsAddingSection] = useState(false);
  const sectionId = sections[0]?.id;

  const start = useStableCallback((date: Date) => {
    if (sectionId !== undefined) return setDay(date);
    toasts.set({
      id: 'CalendarView.no-section',
      theme: 'ACTION',
      autoDismiss: true,
      message: formatMessage('CalendarView.no-section'),
      actionsId: [ADD],
      renderButton: () => formatMessage('_.buttons.add'),
      onActionClick() {
        setDay(date);
        setIsAddingSection(true);
      },
    });
  });
  const finishAddingSection = () => {
    setIsAddingSection(false);
    if (sectionId === undefined) setDay(null);
  };
  const draft =
    day && !isAddingSection && sectionId !== undefined
      ? { dueDate: day, sectionId, owners: [], tags: [] }
      : null;
  const dialogs = (
    <>
      <SectionsTooltip
        boardId={boardId}
        isVisible={isAddingSection}
        initialTab="create"
        onClose={finishAddingSection}
      />
      <NewCardModal boardId={boardId} draft={draft} onClose={() => setDay(null)} />
    </>
  );
  return { start, dialogs };
}
