/*
 * Shows the spreadsheet grid in a modal and creates the submitted cards in the board's first
 * section. A submission goes through `run`, and the callback given to `useDialogRequest` shows a
 * toast and closes the dialog. Closing by the user asks the form first, whereas an agreed discard
 * calls `onClose` directly.
 */
import { useRef } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { type ImportedCard, useSyncImportCards } from '../../../data/cards/useSyncImportCards';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { type ClosableFormHandle, closeUnlessRefused } from '../../../kit/modals/DiscardConfirmation';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { waitForPaint } from '../../../kit/utils/afterPaint';
import { BoardSpreadSheetImport } from './BoardSpreadSheetImport';

interface TasksToolbarImportFromSpreadsheetProps {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** Creates cards in the board's first section from rows of a spreadsheet. */
export function TasksToolbarImportFromSpreadsheet({
  board,
  isVisible,
  onClose,
}: TasksToolbarImportFromSpreadsheetProps) {
  const sections = useSyncSectionsByBoard(board.id);
  const importCards = useSyncImportCards();
  const form = useRef<ClosableFormHandle>(null);
  const toasts = useMiniToastNotifications();
  const { isBusy, run } = useDialogRequest(() => {
    const text = <FormattedMessage id="_.BoardSpreadSheetImport.cardImported" />;
    toasts.set(briefNotification('ACTION', text));
    onClose();
  });
  const submit = (cards: readonly ImportedCard[]) =>
    run(async () => {
      // Gives the browser time to draw the loading button before `importCards` starts its work.
      await waitForPaint();
      // `sectionId` is undefined if the list of sections is empty.
      importCards({ boardId: board.id, sectionId: sections[0]?.id, cards });
    });
  // The form can refuse while filled rows would be lost. `onDiscard` bypasses this, since the user
  // has already agreed by then.
  const close = () => closeUnlessRefused(form.current, onClose);
  // While the cards are being created, the modal gets no close handler.
  return (
    <BackdropCardModal isVisible={isVisible} onClose={isBusy ? undefined : close}>
      <BoardSpreadSheetImport
        ref={form}
        isBusy={isBusy}
        onDismiss={close}
        onDiscard={onClose}
        onSubmit={(cards) => void submit(cards)}
      />
    </BackdropCardModal>
  );
}
