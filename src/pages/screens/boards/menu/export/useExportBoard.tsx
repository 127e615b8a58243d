import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import type { BoardCardChoice } from '../../../../data/boards/export/createBoardTable';
import { useSyncContext } from '../../../../data/store/SyncContext';
import { waitForPaint } from '../../../../kit/utils/afterPaint';
import { downloadFile } from '../../../../kit/utils/downloadFile';
import { printHtml } from '../../../../kit/utils/printHtml';

/** The last two are printed. */
export type BoardExportFormat = 'csv' | 'excel' | 'kanban' | 'table';

/** Returns a function that exports the chosen cards as they are in the store when it is called. */
export function useExportBoard(board: BoardRecord) {
  const formats = useI18n();
  const { read } = useSyncContext();
  return async (format: BoardExportFormat, choice: BoardCardChoice): Promise<void> => {
    await waitForPaint();
    const name = board.name.trim() || formats.formatMessage('_.untitled');
    const { createBoardTable } = await import('../../../../data/boards/export/createBoardTable');
    const createTable = (withChecklists = false) =>
      createBoardTable({ store: read(), board, choice, formats, withChecklists });
    switch (format) {
      case 'csv': {
        const { createCsvFile } = await import('../../../../data/boards/export/createCsvFile');
        return downloadFile(createCsvFile(createTable()), `${name}.csv`);
      }
      case 'excel': {
        const { createExcelFile } = await import('../../../../data/boards/export/createExcelFile');
        const file = await createExcelFile(createTable(true), formats.direction === 'rtl');
        return downloadFile(file, `${name}.xlsx`);
      }
      default: {
        const { BoardPrintDocument, renderToStaticMarkup } = await import('./BoardPrintDocument');
        const page = (
          <BoardPrintDocument
            name={name}
            membersCount={Object.keys(board.members).length}
            table={createTable()}
            layout={format}
            formats={formats}
          />
        );
        printHtml(renderToStaticMarkup(page), name);
      }
    }
  };
}
