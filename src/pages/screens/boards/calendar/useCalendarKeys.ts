import { addDays, differenceInCalendarDays } from 'date-fns';
import {
  type FocusEvent,
  type KeyboardEvent,
  type RefObject,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { announce } from '../../../kit/utils/announce';
import { usePendingRequest } from '../../../widgets/boardCalendar/usePendingRequest';
import type { ItemRequest } from '../../../widgets/columns/ColumnList';
import { type CalendarDate, toDayKey } from './cardDays';

const DAYS_PER_WEEK = 7;

/** How many days and rows each arrow key moves by. */
const STEPS: Partial<Record<string, readonly [days: number, rows: number]>> = {
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
};

interface CalendarFocus extends ItemRequest {
  readonly day: string;
  /** Empty for the label of the day. */
  readonly itemId: string;
}

interface CalendarKeysOptions {
  grid: RefObject<HTMLElement | null>;
  /** The days that are shown. */
  days: readonly CalendarDate[];
  cardsByDay: ReadonlyMap<string, readonly CardRecord[]>;
  isEditable: boolean;
  /** 5 if the weekend is hidden. */
  columnCount: number;
  moveCard: (card: CardRecord, day: string) => void;
  navigateToDate: (date: Date) => void;
}

/**
 * Moves the focus between days and cards with the arrow keys. Alt+arrow moves the focused card to another day: to
 * the next or previous one, or by a week.
 */
export function useCalendarKeys({
  grid,
  days,
  cardsByDay,
  isEditable,
  columnCount,
  moveCard,
  navigateToDate,
}: CalendarKeysOptions) {
  const { direction, formatDate } = useI18n();
  const [focus, setFocus] = useState<CalendarFocus | null>(null);
  const [request, setRequest] = usePendingRequest<CalendarFocus>();
  const handled = useRef<CalendarFocus>(null);

  // The target may only be rendered after the card has moved or the calendar shows another period.
  useLayoutEffect(() => {
    if (!request || handled.current === request) return;
    const day = grid.current?.querySelector(`[data-day="${request.day}"]`);
    const selector = request.itemId
      ? `[data-item-id="${CSS.escape(request.itemId)}"] [data-row-focus]`
      : '[data-day-label]';
    const target = day?.querySelector<HTMLElement>(selector);
    if (!target) return;
    handled.current = request;
    target.focus();
  });

  const moveFocus = (day: string, itemId = '') => {
    const next = { day, itemId };
    setFocus(next);
    setRequest(next);
  };

  /** Returns the shown day that is the given number of columns away, which may be in another period. */
  const getDay = (date: Date, columns: number) => {
    const first = days[0]?.date ?? date;
    let next = addDays(date, columns);
    const isHidden = () => {
      const column = differenceInCalendarDays(next, first) % DAYS_PER_WEEK;
      return (column + DAYS_PER_WEEK) % DAYS_PER_WEEK >= columnCount;
    };
    while (isHidden()) next = addDays(next, Math.sign(columns));
    return next;
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step || event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return;
    // Key presses in menus and dialogs bubble here too, but their targets are not inside a day.
    const target = event.target as Element;
    const dayKey = target.closest<HTMLElement>('[data-day]')?.dataset.day;
    const day = days.find(({ key }) => key === dayKey);
    if (!day) return;
    event.preventDefault();
    const cards = cardsByDay.get(day.key) ?? [];
    const id = target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
    const index = cards.findIndex((card) => card.id === id);
    const columns = direction === 'rtl' ? -step[0] : step[0];

    if (event.altKey) {
      const card = cards[index];
      if (!card || !isEditable) return;
      const date = getDay(day.date, columns || step[1] * DAYS_PER_WEEK);
      const key = toDayKey(date);
      moveCard(card, key);
      announce(`${card.name}: ${formatDate(date, { hasTime: false })}`);
      if (!days.some((shown) => shown.key === key)) navigateToDate(date);
      moveFocus(key, card.id);
      return;
    }
    const row = index + step[1];
    if (columns === 0 && row >= -1 && row < cards.length) {
      moveFocus(day.key, cards[row]?.id);
      return;
    }
    const nextKey = toDayKey(getDay(day.date, columns || step[1] * DAYS_PER_WEEK));
    if (!days.some(({ key }) => key === nextKey)) return;
    const nextCards = cardsByDay.get(nextKey) ?? [];
    // Moving up enters a day at its last card, and moving down at its label.
    const nextRow =
      columns === 0 ? (step[1] < 0 ? nextCards.length - 1 : -1) : Math.min(index, nextCards.length - 1);
    moveFocus(nextKey, nextCards[nextRow]?.id);
  };

  const onFocus = ({ target }: FocusEvent) => {
    const day = target.closest<HTMLElement>('[data-day]')?.dataset.day;
    const itemId = target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId ?? '';
    if (day !== undefined && (day !== focus?.day || itemId !== focus.itemId)) setFocus({ day, itemId });
  };

  /** Focuses a card that was created or opened, if its day is shown. */
  const focusCard = ({ id, dueDate }: CardRecord) => {
    if (dueDate) moveFocus(toDayKey(cardDueDateFromString(dueDate).date), id);
  };
  return { focus, request, onKeyDown, onFocus, focusCard };
}
