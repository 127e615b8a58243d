import { Columns3, FileSpreadsheet, FileText, Table2 } from 'lucide-react';
import { type ReactNode, useId, useMemo, useState } from 'react';
import { areObjectsShallowEqual } from '../../../../../base/areObjectsShallowEqual';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import type { BoardCardChoice } from '../../../../data/boards/export/createBoardTable';
import { getSectionCards } from '../../../../data/cards/getSectionCards';
import { useDialogRequest } from '../../../../data/rest/useDialogRequest';
import { createDerivedSelector } from '../../../../data/store/createDerivedSelector';
import { useSyncStoreSubscription } from '../../../../data/store/useSyncStoreSubscription';
import { ButtonBlock } from '../../../../kit/buttons/ButtonBlock';
import { BackdropCardModal } from '../../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../../kit/modals/CardModalContentHeader';
import { RadioButton } from '../../../../kit/toggles/RadioButton';
import { useFilteredBoard } from '../../useFilteredBoard';
import { type BoardExportFormat, useExportBoard } from './useExportBoard';
import './PrintExportModal.css';

interface PrintExportModalProps {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** Saves the board's cards as a file or prints them. */
export function PrintExportModal({ board, isVisible, onClose }: PrintExportModalProps) {
  const request = useDialogRequest(onClose);
  return (
    <BackdropCardModal isVisible={isVisible} onClose={request.isBusy ? undefined : onClose}>
      <ModalContent board={board} {...request} />
    </BackdropCardModal>
  );
}

type ChoiceName = 'view' | 'all' | 'active';

const CHOICES: readonly { name: ChoiceName; label: MessageId; count: MessageId }[] = [
  {
    name: 'view',
    label: 'PrintExportModal.useCurrentView',
    count: 'PrintExportModal.tasksCurrentlyVisible',
  },
  { name: 'all', label: 'PrintExportModal.allTasks', count: 'PrintExportModal.tasksTotal' },
  { name: 'active', label: 'PrintExportModal.onlyActiveTasks', count: 'PrintExportModal.tasksTotal' },
];

function ModalContent({ board, isBusy, run }: { board: BoardRecord } & ReturnType<typeof useDialogRequest>) {
  const { formatMessage, formatNumber } = useI18n();
  const exportBoard = useExportBoard(board);
  const id = useId();
  const choices = useChoices(board.id);
  const counts = useCounts(choices);
  const [choice, setChoice] = useState<ChoiceName>('view');
  const [format, setFormat] = useState<BoardExportFormat | null>(null);

  const renderButton = (buttonFormat: BoardExportFormat, icon: ReactNode, label: string) => (
    <ButtonBlock
      disabled={counts[choice] === 0 || (isBusy && format !== buttonFormat)}
      isLoading={isBusy && format === buttonFormat}
      onClick={() => {
        setFormat(buttonFormat);
        void run(() => exportBoard(buttonFormat, choices[choice]));
      }}
    >
      {icon}
      {label}
    </ButtonBlock>
  );
  return (
    <div className="PrintExportModal">
      <CardModalContent>
        <CardModalContentHeader>{formatMessage('PrintExportModal.title')}</CardModalContentHeader>
        <CardModalContentBody>
          <fieldset className="PrintExportModal__group" disabled={isBusy}>
            <legend>{formatMessage('PrintExportModal.tasksToInclude')}</legend>
            {CHOICES.map(({ name, label, count }) => (
              <label key={name} htmlFor={`${id}-${name}`} className="PrintExportModal__choice">
                <RadioButton
                  id={`${id}-${name}`}
                  name={id}
                  value={name}
                  selectedValue={choice}
                  onChange={setChoice}
                />
                <span>{formatMessage(label)}</span>
                <small>{formatMessage(count, { count: formatNumber(counts[name]) })}</small>
              </label>
            ))}
          </fieldset>
          <fieldset className="PrintExportModal__group">
            <legend>{formatMessage('PrintExportModal.exportAs')}</legend>
            <div className="PrintExportModal__formats">
              {renderButton('csv', <FileText aria-hidden />, 'CSV')}
              {renderButton('excel', <FileSpreadsheet aria-hidden />, 'Excel')}
              {renderButton(
                'kanban',
                <Columns3 aria-hidden />,
                formatMessage('PrintExportModal.kanbanViewPrint'),
              )}
              {renderButton(
                'table',
                <Table2 aria-hidden />,
                formatMessage('PrintExportModal.tableViewPrint'),
              )}
            </div>
          </fieldset>
        </CardModalContentBody>
      </CardModalContent>
    </div>
  );
}

function useChoices(boardId: string): Record<ChoiceName, BoardCardChoice> {
  const { sections, allSections, filter } = useFilteredBoard(boardId);
  return useMemo(
    () => ({
      view: { sections, filter },
      all: { sections: allSections },
      active: { sections: allSections, filter: ({ isChecked }) => !isChecked },
    }),
    [sections, allSections, filter],
  );
}

function useCounts(choices: Record<ChoiceName, BoardCardChoice>): Record<ChoiceName, number> {
  const selector = useMemo(
    () =>
      createDerivedSelector(
        ['card'],
        (store) => {
          const count = ({ sections, filter }: BoardCardChoice) =>
            sections.reduce((sum, { id }) => sum + getSectionCards(store, id, filter).length, 0);
          return { view: count(choices.view), all: count(choices.all), active: count(choices.active) };
        },
        areObjectsShallowEqual,
      ),
    [choices],
  );
  return useSyncStoreSubscription(selector);
}
