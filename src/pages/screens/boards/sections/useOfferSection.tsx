/*
 * Shows a toast whose button opens the dialog for adding a section, and continues with the
 * caller's `onAdded` after the dialog has closed. The request in the state links these steps: it
 * opens the dialog and remembers what to do afterwards.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { SectionsTooltip } from './SectionsTooltip';

const ADD = 'ADD';

/**
 * Returns a function for boards without sections: it offers to add one, and calls `onAdded` when the user has
 * done so. Render the `dialog`.
 */
export function useOfferSection(boardId: string, sections: readonly SectionRecord[]) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  // The callback is wrapped in an object because React would call a bare function passed to the
  // setter as an updater.
  const [request, setRequest] = useState<{ onAdded: () => void } | null>(null);

  const offerSection = useStableCallback((onAdded: () => void) =>
    toasts.set({
      id: 'CalendarView.no-section',
      theme: 'ACTION',
      autoDismiss: true,
      message: formatMessage('CalendarView.no-section'),
      actionsId: [ADD],
      renderButton: () => formatMessage('_.buttons.add'),
      onActionClick: () => setRequest({ onAdded }),
    }),
  );
  const close = () => {
    setRequest(null);
    // Decided by the board's sections at closing, so cancelling with none skips the callback.
    // `request` still holds its value from this render.
    if (sections.length > 0) request?.onAdded();
  };
  const dialog = (
    <SectionsTooltip boardId={boardId} isVisible={request !== null} initialTab="create" onClose={close} />
  );
  return { offerSection, dialog };
}
