import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncImportCards } from '../../../data/cards/useSyncImportCards';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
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
  const toasts = useMiniToastNotifications();
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <BoardSpreadSheetImport
        onDismiss={onClose}
        onSubmit={(cards) => {
          importCards({ boardId: board.id, sectionId: sections[0]?.id, cards });
          const text = <FormattedMessage id="_.BoardSpreadSheetImport.cardImported" />;
          toasts.set(briefNotification('ACTION', text));
          onClose();
        }}
      />
    </BackdropCardModal>
  );
}
