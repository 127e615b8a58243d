import { differenceInCalendarDays, endOfDay, isSameDay } from 'date-fns';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { getMidnight } from '../../../data/tasks/localDates';
import {
  type CalendarSources,
  getAllDayItems,
  getTimedItems,
} from '../../../widgets/calendarGrid/calendarSources';
import { computeAllDayLayout } from '../../../widgets/calendarGrid/computeAllDayLayout';

const DAY = 86_400_000;
export const AGENDA_DAYS = 10;

/** One item on one day. */
export interface AgendaRow {
  readonly item: MyCalendarEvent;
  readonly isAllDay: boolean;
  /** The time that is shown and sorted by. On the last day of a long item, that is its end. */
  readonly startDateTime: number;
  readonly isInThePast: boolean;
  /**
   * The last or the first day of a timed event that lasts longer than a day. "until" is also the morning after an event
   * over midnight, which would otherwise look like another one in the evening.
   */
  readonly specialCase: 'until' | 'openEnded' | null;
}

export interface AgendaDay {
  readonly day: number;
  readonly rows: readonly AgendaRow[];
  /** The row before which the present moment is marked, or -1. */
  readonly nowIndex: number;
}

/** All-day rows of one day stand in this order. */
const TYPE_ORDER = { external: 0, card: 1, task: 2 };

/** Returns the time at which a card that lasts several days is due, if that is on the given day. */
function getDueTime({ type, entity }: MyCalendarEvent, day: number): number | null {
  const due = type === 'card' && entity.dueDate ? cardDueDateFromString(entity.dueDate) : null;
  return due?.hasTime && isSameDay(due.date, day) ? due.date : null;
}

function createRow(item: MyCalendarEvent, day: number, now: number): AgendaRow {
  const { startDateTime, endDateTime } = item;
  const isToday = isSameDay(day, now);
  const isPastDay = day < now && !isToday;
  const row = { item, startDateTime, specialCase: null };
  const isLong = item.type === 'external' && !item.isAllDay && endDateTime - startDateTime >= DAY;
  if (isLong && isSameDay(startDateTime, day)) {
    return { ...row, isAllDay: false, isInThePast: isPastDay, specialCase: 'openEnded' };
  }
  const isContinuation = item.type === 'external' && item.meta?.partId === 1;
  if ((isLong || isContinuation) && isSameDay(endDateTime, day)) {
    const isInThePast = isToday ? endDateTime < now : isPastDay;
    return { ...row, isAllDay: false, isInThePast, startDateTime: endDateTime, specialCase: 'until' };
  }
  const dueTime = item.isAllDay ? getDueTime(item, day) : null;
  if (dueTime !== null) {
    return {
      ...row,
      isAllDay: false,
      isInThePast: isToday ? dueTime < now : isPastDay,
      startDateTime: dueTime,
    };
  }
  const isAllDay = item.isAllDay || isLong;
  return { ...row, isAllDay, isInThePast: isToday ? !isAllDay && endDateTime < now : isPastDay };
}

function compareRows(a: AgendaRow, b: AgendaRow): number {
  if (a.isAllDay !== b.isAllDay) return a.isAllDay ? -1 : 1;
  return a.isAllDay ? TYPE_ORDER[a.item.type] - TYPE_ORDER[b.item.type] : a.startDateTime - b.startDateTime;
}

/** Lists the items of ten days. Days without any are left out, except for the first. */
export function createAgenda(sources: CalendarSources, firstDay: number, now: number): AgendaDay[] {
  const { cards, tasks, events } = sources;
  const end = getMidnight(firstDay, AGENDA_DAYS) - 1;
  const allDay = getAllDayItems(sources).filter(
    ({ startDateTime, endDateTime }) => startDateTime <= end && endDateTime >= firstDay,
  );
  return Array.from({ length: AGENDA_DAYS }, (_, index): AgendaDay => {
    const day = getMidnight(firstDay, index);
    const timed = [cards, tasks, events].flatMap((source) => getTimedItems(source, day));
    const bounds = { startDateTime: day, endDateTime: endOfDay(day).getTime() };
    const rows = computeAllDayLayout([...allDay, ...timed], bounds)
      .flat()
      .map((item) => createRow(item, day, now))
      .sort(compareRows);
    const isToday = differenceInCalendarDays(now, day) === 0;
    const nowIndex = isToday ? rows.findIndex((row) => !row.isAllDay && !row.isInThePast) : -1;
    return { day, rows, nowIndex };
  }).filter(({ rows }, index) => index === 0 || rows.length > 0);
}
