import type { CSSProperties } from 'react';
import type { I18nFormats } from '../../../../../i18n/useI18n';
import type { BoardTable, BoardTableRow } from '../../../../data/boards/export/createBoardTable';
import type { ExportCell } from '../../../../data/boards/export/ExportCell';
import styles from './BoardPrintDocument.css?inline';

export { renderToStaticMarkup } from 'react-dom/server';

interface BoardPrintDocumentProps {
  name: string;
  membersCount: number;
  table: BoardTable;
  layout: 'kanban' | 'table';
  /** The document is rendered outside the application, so it has no context to read them from. */
  formats: I18nFormats;
}

/** The printable version of a board. */
export function BoardPrintDocument({ name, membersCount, table, layout, formats }: BoardPrintDocumentProps) {
  const { formatMessage, formatNumber, formatDate, formatPrice } = formats;
  const tasksCount = table.sections.reduce((sum, { rows }) => sum + rows.length, 0);
  const getText = ({ text, date, number, currency }: ExportCell) => {
    if (date) return formatDate(date.date, { hasTime: date.hasTime });
    // `Intl` throws for a malformed code.
    return number !== undefined && currency?.length === 3 ? formatPrice(number, currency) : text;
  };
  const Layout = layout === 'kanban' ? KanbanLayout : TableLayout;
  return (
    <article className="BoardPrintDocument">
      <style>{styles}</style>
      <h1>{name}</h1>
      <p className="BoardPrintDocument__facts">
        {formatMessage('PrintExportModal.membersCount', { count: formatNumber(membersCount) })}
        {' · '}
        {formatMessage('PrintExportModal.tasksTotal', { count: formatNumber(tasksCount) })}
      </p>
      <Layout table={table} getText={getText} />
      <p className="BoardPrintDocument__facts">{formatMessage('PrintExportModal.generatedAutomatically')}</p>
    </article>
  );
}

interface LayoutProps {
  table: BoardTable;
  getText: (cell: ExportCell) => string;
}

const getRowClass = ({ isChecked }: BoardTableRow) => (isChecked ? 'BoardPrintDocument__checked' : undefined);

function KanbanLayout({ table: { columnTitles, sections }, getText }: LayoutProps) {
  const [, , , , ...detailTitles] = columnTitles;
  return (
    <div className="BoardPrintDocument__columns">
      {sections.map(({ id, name, rows }) => (
        <section key={id}>
          <h2 dir="auto">{name}</h2>
          {rows.map((row) => {
            const [, title, note, , ...details] = row.cells;
            return (
              <div key={row.cardId} className="BoardPrintDocument__card">
                <h3 className={getRowClass(row)} dir="auto">
                  {title?.text}
                </h3>
                {note?.text && <p dir="auto">{note.text}</p>}
                {details.map(
                  (cell, index) =>
                    cell.text && (
                      // biome-ignore lint/suspicious/noArrayIndexKey: two custom fields can have the same name
                      <p key={index}>
                        {detailTitles[index]}: <bdi>{getText(cell)}</bdi>
                      </p>
                    ),
                )}
              </div>
            );
          })}
        </section>
      ))}
    </div>
  );
}

function TableLayout({ table: { columnTitles, sections }, getText }: LayoutProps) {
  return (
    <table style={{ '--columns': columnTitles.length } as CSSProperties}>
      <thead>
        <tr>
          {columnTitles.map((title, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two custom fields can have the same name
            <th key={index}>{title}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {sections.flatMap(({ rows }) =>
          rows.map((row) => (
            <tr key={row.cardId}>
              {row.cells.map((cell, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the columns are fixed
                <td key={index} className={index === 1 ? getRowClass(row) : undefined} dir="auto">
                  {getText(cell)}
                </td>
              ))}
            </tr>
          )),
        )}
      </tbody>
    </table>
  );
}
