import {
  type FocusEvent,
  type FormEvent,
  type KeyboardEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { getFieldFrame } from '../../../kit/focus/fieldFrame';
import { listTabStops } from '../../../kit/focus/tabStops';
import { isTypingIn } from '../../../kit/focus/watchTyping';
import { isShortcutTargetEditable } from '../../../kit/keys/isShortcutTargetEditable';
import { announce } from '../../../kit/utils/announce';
import type { BoardDrag } from '../useBoardDrag';
import { getFootId, type TableRow } from './tableRows';

/** Names a row to scroll to or to focus. Each request object is handled once. */
export interface RowRequest {
  readonly rowId: string;
  /** The key of the column whose control gets the focus. */
  readonly column?: string | undefined;
  /** Identifies the request in place of the object itself. */
  readonly key?: object | undefined;
}

const USES_ARROW_KEYS =
  'select, input[type="range"], [role="slider"], [role="radio"], input[role="combobox"]';

interface TableKeysOptions {
  rows: readonly TableRow[];
  indexById: ReadonlyMap<string, number>;
  sections: readonly SectionRecord[];
  cardIds: ReadonlyMap<string, readonly string[]>;
  collapsedIds: ReadonlySet<string>;
  isEditable: boolean;
  boardDrag: BoardDrag;
  /** Whether the card exists and isn't archived, even if a filter hides it. */
  isCardActive: (id: string) => boolean;
}

interface Cell {
  readonly rowId: string;
  readonly column: string;
}

/**
 * The arrow keys move the focus between rows and between the controls of a row. Alt+arrow moves the focused card,
 * together with the selection if the card is part of it, or the section whose title row has the focus. Tab and
 * Shift+Tab leave the cards of a section after one row, because there can be thousands. If the user has just filled in
 * that row, Tab goes on to the next one, and Enter goes down the column, as in a spreadsheet.
 */
export function useTableKeys(options: TableKeysOptions) {
  const { rows, indexById, sections, cardIds, collapsedIds, isEditable, boardDrag, isCardActive } = options;
  const [focusRequest, setFocusRequest] = useState<RowRequest | null>(null);
  /** For each section, the card that Tab has left. Returning to the section leads to it. */
  const [lastCardIds] = useState(() => new Map<string, string>());

  const filling = useFilling({ rows, indexById, isCardActive, requestFocus: setFocusRequest });

  const announcePlace = (sectionId: string, index: number) =>
    announce(`${sections.find(({ id }) => id === sectionId)?.name}: ${index + 1}`);

  const moveCard = ({ id, sectionId }: TableRow, step: number) => {
    const movingIds = boardDrag.getMovingCardIds(id);
    const countOthers = (ids: readonly string[]) => ids.filter((other) => !movingIds.has(other)).length;
    const ids = cardIds.get(sectionId) ?? [];
    let place = { groupId: sectionId, index: countOthers(ids.slice(0, ids.indexOf(id))) + step };
    if (place.index < 0 || place.index > countOthers(ids)) {
      const open = sections.filter((section) => !collapsedIds.has(section.id) || section.id === sectionId);
      const next = open[open.findIndex((section) => section.id === sectionId) + step];
      if (!next) return;
      place = { groupId: next.id, index: step > 0 ? 0 : countOthers(cardIds.get(next.id) ?? []) };
    }
    flushSync(() => {
      boardDrag.moveCards(movingIds, place);
      setFocusRequest({ rowId: id });
      announcePlace(place.groupId, place.index);
    });
  };
  const moveSection = (id: string, step: number) => {
    const index = sections.findIndex((section) => section.id === id) + step;
    const target = sections[index];
    if (!target) return;
    flushSync(() => {
      boardDrag.moveSection(id, target.id);
      setFocusRequest({ rowId: id });
      announcePlace(id, index);
    });
  };

  /** Returns the row to which Tab leaves a row, or undefined if that is the browser's own choice. */
  const findTabTarget = ({ type, sectionId }: TableRow, rowIndex: number, step: 1 | -1) => {
    const edgeId = step > 0 ? getFootId(sectionId) : sectionId;
    let nextIndex = type === 'card' ? (indexById.get(edgeId) ?? -1) : rowIndex + step;
    // Without the quick-add field, there is nothing to focus in a foot.
    if (rows[nextIndex]?.type === 'foot' && !isEditable) nextIndex += step;
    const next = rows[nextIndex];
    if (next?.type !== 'card') return type === 'card' ? next : undefined;
    const last = rows[indexById.get(lastCardIds.get(next.sectionId) ?? '') ?? -1];
    return last?.sectionId === next.sectionId ? last : next;
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const target = event.target as HTMLElement;
    const element = target.closest<HTMLElement>('[data-item-id]');
    const rowIndex = indexById.get(element?.dataset.itemId ?? '') ?? -1;
    const row = rows[rowIndex];
    if (!element || !row || event.defaultPrevented || boardDrag.drag) return;
    if (event.ctrlKey || event.metaKey) return;

    if (event.key === 'Tab') {
      const isPopupOpen = row.type !== 'section' && target.ariaExpanded === 'true';
      const edge = listTabStops(element).at(event.shiftKey ? 0 : -1);
      // The focus may be on the frame around an input.
      const isAtEdge = !!edge && target.contains(edge);
      const nextCell = event.shiftKey ? undefined : filling.findNextCell(row.id);
      const next = nextCell ? undefined : findTabTarget(row, rowIndex, event.shiftKey ? -1 : 1);
      const request = nextCell ?? (next && { rowId: next.id });
      if (!request || !isAtEdge || isPopupOpen || event.altKey) return;
      if (row.type === 'card' && next) lastCardIds.set(row.sectionId, row.id);
      event.preventDefault();
      setFocusRequest(request);
      return;
    }
    if (event.shiftKey) return;
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    // In a cell's input, only the arrow keys to the sides move the caret.
    const isLeavingCell = !!step && !event.altKey && getFieldFrame(target) !== target;
    const isUsingKey = isShortcutTargetEditable(target, new Set([event.key])) && !isLeavingCell;
    if (isUsingKey || target.matches(USES_ARROW_KEYS)) return;
    const side = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (step && event.altKey) {
      event.preventDefault();
      if (!isEditable) return;
      if (row.type === 'card') moveCard(row, step);
      else if (row.type === 'section') moveSection(row.id, step);
    } else if (step) {
      event.preventDefault();
      const next = rows[rowIndex + step];
      const column = target.closest<HTMLElement>('[data-column]')?.dataset.column;
      if (next) setFocusRequest({ rowId: next.id, column });
    } else if (side && !event.altKey) {
      event.preventDefault();
      const stops = listTabStops(element);
      const direction = target.matches(':dir(rtl)') ? -side : side;
      const next = stops[stops.findIndex((stop) => target.contains(stop)) + direction];
      if (next) getFieldFrame(next).focus();
    }
  };
  return {
    focusRequest,
    forgetFocusRequest: () => setFocusRequest(null),
    listeners: {
      onKeyDown,
      onKeyDownCapture: filling.onKeyDownCapture,
      onInput: filling.onInput,
      onBlur: filling.onBlur,
    },
    onFocus: filling.onFocus,
  };
}

const isEmptyCell = (cell: HTMLElement) => !cell.textContent.trim() && !cell.querySelector('input')?.value;

interface FillingOptions extends Pick<TableKeysOptions, 'rows' | 'indexById' | 'isCardActive'> {
  requestFocus: (request: RowRequest) => void;
}

/**
 * Remembers in which cell the user has begun to fill in a row. The next row continues in the same column, also if a
 * filter hides the first row because of its new value.
 */
function useFilling({ rows, indexById, isCardActive, requestFocus }: FillingOptions) {
  const begun = useRef<Cell>(null);
  /** The control in a card's row that has the focus, or whose popup has it. */
  const control = useRef<HTMLElement>(null);
  /** The element that has the focus, in the table or in a popup. */
  const focused = useRef<Element>(null);
  /** The focused input if the user has typed into it. */
  const changedInput = useRef<EventTarget>(null);
  /** The same input while Enter is handled there, which moves the focus to its frame or closes its popover. */
  const enteredInput = useRef<HTMLElement>(null);
  /** The cell to which Enter has led from a typed value above it, and whether the focus is on its way there. */
  const reachedCell = useRef<Element>(null);
  const isLeadingDown = useRef(false);
  const shownRows = useRef(rows);

  const begin = () => {
    const rowId = control.current?.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
    const column = control.current?.closest<HTMLElement>('[data-column]')?.dataset.column;
    // The checkbox and the menu of a card are in the title's cell.
    if (!rowId || !column || column === 'title' || begun.current?.rowId === rowId) return;
    begun.current = { rowId, column };
  };

  /** Returns false in the last row. */
  const focusCellBelow = (cell: Element) => {
    const rowId = cell.closest<HTMLElement>('[data-item-id]')?.dataset.itemId ?? '';
    const column = cell.closest<HTMLElement>('[data-column]')?.dataset.column;
    const index = indexById.get(rowId);
    // The names of sections and columns are fields, too.
    if (index === undefined || !column) return false;
    const next = rows.slice(index + 1).find(({ type }) => type === 'card');
    if (next) requestFocus({ rowId: next.id, column });
    isLeadingDown.current = next !== undefined;
    return next !== undefined;
  };

  useLayoutEffect(() => {
    const previousRows = shownRows.current;
    shownRows.current = rows;
    const { current: cell } = begun;
    if (!cell || indexById.has(cell.rowId)) return;
    begun.current = null;
    const isFocusLost = control.current?.isConnected === false && document.activeElement === document.body;
    // If somebody else has hidden or removed the card, what the user goes on typing isn't meant for another one.
    if (!isFocusLost || isTypingIn(focused.current) || !isCardActive(cell.rowId)) return;
    const index = previousRows.findIndex(({ id }) => id === cell.rowId);
    const next = [...previousRows.slice(index + 1), ...previousRows.slice(0, index).reverse()].find(
      ({ type, id }) => type === 'card' && indexById.has(id),
    );
    if (next) requestFocus({ rowId: next.id, column: cell.column });
  }, [rows, indexById, isCardActive, requestFocus]);

  return {
    findNextCell(rowId: string): Cell | undefined {
      const next = rows[(indexById.get(rowId) ?? -1) + 1];
      const { current: cell } = begun;
      return cell?.rowId === rowId && next?.type === 'card' ? { ...cell, rowId: next.id } : undefined;
    },
    onInput({ target }: FormEvent) {
      changedInput.current = target;
      begin();
    },
    onKeyDownCapture(event: KeyboardEvent) {
      const { key, target, nativeEvent } = event;
      const input = target as HTMLElement;
      // Who fills a column leaves a cell empty with Enter. Anywhere else, Enter begins to edit the cell.
      const isSkipped =
        key === 'Enter' && !event.repeat && target === reachedCell.current && isEmptyCell(input);
      if (isSkipped && focusCellBelow(input)) {
        event.preventDefault();
        event.stopPropagation();
        return;
      }
      const isEntered = key === 'Enter' && !nativeEvent.isComposing && target === changedInput.current;
      // A dialog's search field holds no value of the cell.
      enteredInput.current = isEntered && !input.closest('[aria-modal="true"]') ? input : null;
    },
    /** React's focus events also come from the popups of the cells. */
    onFocus({ target, currentTarget }: FocusEvent<Element, Element>) {
      focused.current = target;
      reachedCell.current = isLeadingDown.current ? target : null;
      isLeadingDown.current = false;
      if (target !== changedInput.current) changedInput.current = null;
      const { current: entered } = enteredInput;
      enteredInput.current = null;
      const isPopoverClosed = entered && !currentTarget.contains(entered) && control.current === target;
      // The next digit would replace the value that has just been entered.
      if (entered && (isPopoverClosed || getFieldFrame(entered) === target)) focusCellBelow(target);
      if (currentTarget.contains(target)) control.current = target as HTMLElement;
      else begin();
    },
    onBlur({ relatedTarget }: FocusEvent) {
      if (!relatedTarget) control.current = null;
    },
  };
}
