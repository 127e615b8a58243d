/*
 * Keeps the imported rows as texts, checks them on render and submits the resulting cards once no
 * row has an error. Rows change through a paste of several cells or through typing in one, and
 * both paths replace the state with the result of `fillCells`; errors, cards and counts are
 * derived from it. Only rows near the view are rendered, so `data-row` and `data-column` tie each
 * textarea to its place in the state. The handlers for paste, keys, focus and mouse sit on the
 * container and serve cells that come and go with scrolling.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type ClipboardEvent,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  type Ref,
  useMemo,
  useRef,
  useState,
} from 'react';
import { isBlankString } from '../../../../base/isBlankString';
import { useI18n } from '../../../../i18n/useI18n';
import type { ImportedCard } from '../../../data/cards/useSyncImportCards';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { keepUndoSteps } from '../../../kit/fields/keepUndoSteps';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { type ClosableFormHandle, DiscardConfirmation } from '../../../kit/modals/DiscardConfirmation';
import {
  areMonthsFirst,
  arrangeColumns,
  checkRow,
  EMPTY_ROW,
  fillCells,
  IMPORT_COLUMNS,
  type ImportRow,
  parsePastedCells,
  removeHeadings,
} from './importCells';
import './BoardSpreadSheetImport.css';

/** The grid always ends with an empty row, and is never shorter than this. */
const MIN_ROWS = 14;
/**
 * An estimate for rows that aren't rendered yet. `measureElement` replaces it with the real
 * height, which differs for several lines or an error.
 */
const ROW_HEIGHT = 37;

interface BoardSpreadSheetImportProps {
  /**
   * Handed on to `DiscardConfirmation`, so that the parent can ask it before closing.
   */
  ref?: Ref<ClosableFormHandle> | undefined;
  /** Whether the submitted cards are being created. */
  isBusy: boolean;
  /**
   * Gets at least one card, since the button is disabled without cards and while a row is wrong.
   */
  onSubmit: (cards: readonly ImportedCard[]) => void;
  /** Called when the user clicks the close button. */
  onDismiss: () => void;
  /** Called when the user agrees to discard the rows. */
  onDiscard: () => void;
}

/** A grid that is filled by pasting rows of a spreadsheet. */
export function BoardSpreadSheetImport({
  ref,
  isBusy,
  onSubmit,
  onDismiss,
  onDiscard,
}: BoardSpreadSheetImportProps) {
  const { formatMessage, locale } = useI18n();
  // Can be shorter than the grid: a displayed row past its end reads as empty until one of its
  // cells is filled.
  const [rows, setRows] = useState<readonly ImportRow[]>([]);
  // How many cells the last paste couldn't place. Typing leaves the count alone, and the next
  // paste overwrites it.
  const [lost, setLost] = useState(0);
  const scroller = useRef<HTMLDivElement>(null);
  // Besides being shown above the grid, these texts label the cells and help to recognize headings
  // in pasted rows.
  const headings = IMPORT_COLUMNS.map((column) =>
    formatMessage(`_.BoardSpreadSheetImport.heading.${column}`),
  );
  const check = useCheckRow(rows);
  const checked = rows.map(check);
  // A row without a card is skipped, so an index in `cards` need not match the one in `rows`.
  const cards = checked.flatMap(({ card }) => card ?? []);
  // Blank rows don't count, so a grid whose texts have all been deleted closes without a question.
  const isFilled = rows.some((row) => !row.every(isBlankString));
  // Indexes in ascending order, on which `showNextProblem` relies. Errors in the second and fifth
  // row give [1, 4].
  const wrongRows = checked.flatMap(({ errors }, index) => (Object.keys(errors).length > 0 ? [index] : []));

  // The count is 14 for anything up to 13 rows, 15 for 14 rows and 61 for 60.
  const virtualizer = useVirtualizer({
    count: Math.max(MIN_ROWS, rows.length + 1),
    getScrollElement: () => scroller.current,
    estimateSize: () => ROW_HEIGHT,
    overscan: 8,
  });
  const focusCell = (row: number, column: number) => {
    virtualizer.scrollToIndex(row);
    // A row outside the view is rendered only after scrolling, which the browser reports a frame later. The next
    // keys would still go to the previous cell.
    scroller.current?.dispatchEvent(new Event('scroll'));
    // Below the last row nothing is found, so ArrowDown or Enter there leaves the focus where it
    // is.
    const cell = findCell(scroller.current, row, column);
    cell?.focus();
    // As in a spreadsheet, typing replaces the text.
    cell?.select();
  };
  // As after Enter, typing replaces the text of a cell that the user has just reached with Tab or a click.
  const clickedCell = useRef<EventTarget>(null);
  const selectTabbedCell = ({ target, relatedTarget }: FocusEvent) => {
    // The focus also returns from another window or a question, and then the user goes on editing.
    if (getCellPosition(relatedTarget) && target instanceof HTMLTextAreaElement) target.select();
  };
  const startClick = (event: MouseEvent<HTMLElement>) => {
    const target = event.target as Element;
    // Noted on mouse-down, because at the click the cell already has the focus. Null means that
    // the user pressed in the cell being edited, whose caret then stays where the click puts it.
    clickedCell.current = target === document.activeElement ? null : target;
    // A cell can be higher than its text, beside several lines or with an error under it.
    const cell = target.closest('span')?.querySelector('textarea');
    // A press on the text itself is left to the browser, which places the caret or starts a
    // selection.
    if (!cell || cell === target) return;
    // Otherwise the browser would take the focus away from the cell again once this handler is
    // done.
    event.preventDefault();
    cell.focus();
    cell.select();
  };
  // Needed in addition to `selectTabbedCell`, because on a press the browser places the caret
  // after moving the focus, which undoes a selection made on focus. After a press beside the text,
  // the noted element is no textarea, and the selection made by `startClick` remains.
  const selectClickedCell = ({ target }: MouseEvent) => {
    if (target !== clickedCell.current || !(target instanceof HTMLTextAreaElement)) return;
    // Dragging has selected a part of the text.
    if (target.selectionStart === target.selectionEnd) target.select();
  };
  const paste = (event: ClipboardEvent) => {
    const text = event.clipboardData.getData('text/plain');
    const start = getCellPosition(event.target);
    // Text without a tab or line break is left to the browser, which inserts it at the caret:
    // 'round' joins the text of the cell, while 'Bowl\tround' is taken as two cells.
    if (!start || !/[\t\r\n]/.test(text)) return;
    event.preventDefault();
    const pasted = parsePastedCells(text);
    // A board's own export has other names for some columns.
    const exported = (
      ['_.tableView.columns.title', '_.tasks.note', '_.tasks.dueDate', '_.tasks.startDate'] as const
    ).map((id) => formatMessage(id));
    // Paired by index, so the ids in `exported` have to follow the order of `IMPORT_COLUMNS`.
    const names = headings.map((heading, column) => [heading, exported[column] ?? '']);
    // Columns are rearranged just for a paste that starts in the first one. If it starts further
    // right, or if `arrangeColumns` returns null, the cells keep their order and go through
    // `removeHeadings` instead.
    const arranged =
      start.column === 0 ? arrangeColumns(pasted, names, { isMonthFirst: true, locale }) : null;
    const cells = arranged ?? removeHeadings(pasted, headings, start.column);
    const filled = fillCells(rows, cells, start);
    setRows(filled.rows);
    setLost(filled.lost);
  };
  const moveWithKeys = (event: KeyboardEvent) => {
    const position = getCellPosition(event.target);
    // Other keys give undefined and keep their usual effect in the textarea. Enter is taken for
    // moving, with Shift upwards, so it doesn't add a line break.
    const step = { ArrowUp: -1, ArrowDown: 1, Enter: event.shiftKey ? -1 : 1 }[event.key];
    // While an input method is composing, Enter and the arrows serve its suggestions.
    if (!position || !step || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // ArrowUp in row 0 gives -1, which becomes 0, so the same cell is selected again.
    focusCell(Math.max(0, position.row + step), position.column);
  };
  const showNextProblem = () => {
    const current = getCellPosition(document.activeElement)?.row ?? -1;
    // Takes the next wrong row, or starts over after the last: with [1, 4], a current row of 1
    // gives 4, and 4 gives 1. Without a focused cell, the search begins at -1 and finds the first.
    const row = wrongRows.find((index) => index > current) ?? wrongRows[0] ?? 0;
    // The leftmost column with an error. `findIndex` gives -1 if there is none, which the next
    // line turns into 0.
    const column = IMPORT_COLUMNS.findIndex((name) => checked[row]?.errors[name]);
    focusCell(row, Math.max(0, column));
  };
  return (
    <CardModalContent onCloseButtonClick={onDismiss}>
      <div className="BoardSpreadSheetImport">
        <CardModalContentHeader>{formatMessage('_.BoardSpreadSheetImport.title')}</CardModalContentHeader>
        <p className="BoardSpreadSheetImport__subtitle">
          {formatMessage('_.BoardSpreadSheetImport.subtitle')}
        </p>
        <div className="BoardSpreadSheetImport__grid">
          <div className="BoardSpreadSheetImport__row BoardSpreadSheetImport__row--heading" aria-hidden>
            {headings.map((heading) => (
              <span key={heading}>{heading}</span>
            ))}
          </div>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: handles the events of the cells inside */}
          <div
            ref={scroller}
            className="BoardSpreadSheetImport__rows"
            onPaste={paste}
            onKeyDown={moveWithKeys}
            onFocus={selectTabbedCell}
            onMouseDown={startClick}
            onClick={selectClickedCell}
          >
            <div style={{ position: 'relative', blockSize: virtualizer.getTotalSize() }}>
              {virtualizer.getVirtualItems().map(({ index, start }) => (
                <div
                  key={index}
                  ref={virtualizer.measureElement}
                  data-index={index}
                  className="BoardSpreadSheetImport__row"
                  style={{ position: 'absolute', insetInline: 0, insetBlockStart: start }}
                >
                  {IMPORT_COLUMNS.map((column, columnIndex) => {
                    // Displayed rows past the end of `rows` have no entry in `checked`, and so no
                    // error.
                    const error = checked[index]?.errors[column];
                    return (
                      <span key={column} data-wrong={error ? '' : undefined}>
                        <textarea
                          ref={keepUndoSteps}
                          rows={1}
                          dir="auto"
                          value={rows[index]?.[columnIndex] ?? ''}
                          data-row={index}
                          data-column={columnIndex}
                          data-autofocus={index === 0 && columnIndex === 0 ? '' : undefined}
                          aria-label={`${headings[columnIndex]} ${index + 1}`}
                          aria-invalid={error ? true : undefined}
                          onChange={({ target }) =>
                            setRows(
                              fillCells(rows, [[target.value]], { row: index, column: columnIndex }).rows,
                            )
                          }
                        />
                        {error && <small>{formatMessage(error)}</small>}
                      </span>
                    );
                  })}
                </div>
              ))}
            </div>
          </div>
        </div>
        <footer className="BoardSpreadSheetImport__footer">
          <div role="status">
            {wrongRows.length > 0 && (
              <ButtonInlineText theme="action" onClick={showNextProblem}>
                {formatMessage('_.BoardSpreadSheetImport.wrongRows', { count: wrongRows.length })}
              </ButtonInlineText>
            )}
            {lost > 0 && isFilled && (
              <p>{formatMessage('_.BoardSpreadSheetImport.lostCells', { count: lost })}</p>
            )}
          </div>
          <ButtonRounded
            disabled={cards.length === 0 || wrongRows.length > 0}
            isLoading={isBusy}
            onClick={() => onSubmit(cards)}
          >
            {formatMessage('_.buttons.continue')}
          </ButtonRounded>
        </footer>
      </div>
      <DiscardConfirmation ref={ref} isModified={isFilled && !isBusy} onClose={onDiscard} />
    </CardModalContent>
  );
}

/** Returns a function that checks each row only once, because a change affects few of them. */
function useCheckRow(rows: readonly ImportRow[]) {
  const { momentParams, locale } = useI18n();
  // Decided for the whole grid, so a single date can change how the others are read. The locale
  // contributes whether its own date format begins with the month.
  const isMonthFirst = areMonthsFirst(rows, momentParams.dateTextField.startsWith('M'));
  return useMemo(() => {
    // Keyed by the row object, so a changed row has to be a new object: one altered in place would
    // keep its old errors and card. The map starts empty when the date order or the locale
    // changes, because earlier results no longer hold, and entries of replaced rows can be garbage
    // collected.
    const known = new WeakMap<ImportRow, ReturnType<typeof checkRow>>();
    return (row: ImportRow) => {
      const checked = known.get(row) ?? checkRow(row, { isMonthFirst, locale });
      if (row !== EMPTY_ROW) known.set(row, checked);
      return checked;
    };
  }, [isMonthFirst, locale]);
}

/**
 * Null for anything but a cell, by which the handlers tell events and focus changes that don't
 * concern the grid's texts.
 */
function getCellPosition(element: EventTarget | null): { row: number; column: number } | null {
  if (!(element instanceof HTMLTextAreaElement) || element.dataset.row === undefined) return null;
  // Dataset values are strings, and adding a step of 1 to '3' would give '31'.
  return { row: Number(element.dataset.row), column: Number(element.dataset.column) };
}

/**
 * Finds rendered cells only, which is why `focusCell` scrolls before it calls this.
 */
function findCell(grid: Element | null, row: number, column: number): HTMLTextAreaElement | null | undefined {
  return grid?.querySelector<HTMLTextAreaElement>(`[data-row="${row}"][data-column="${column}"]`);
}
