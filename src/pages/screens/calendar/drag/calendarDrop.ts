import { addDays, differenceInCalendarDays } from 'date-fns';
import {
  type CardDateValue,
  cardDueDateFromString,
  cardRecordDueDateToString,
} from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { daysBetween } from '../../../../model/utils/daysBetween';
import type { RecurrenceScope } from '../../../data/calendar/events/EventOperations';
import { getMoveScopes } from '../../../data/calendar/events/getMoveScopes';
import type { EventUpdatePayload } from '../../../data/calendar/records/EventFormPayload';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';
import type { RecordEdit } from '../../../data/updates/RecordEdit';
import type { CalendarDropType } from '../../../widgets/calendarGrid/dropTargets';
import type { DraggableItem } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { atMinuteOfDay, getMinuteOfDay } from '../../../widgets/calendarGrid/wallClock';
import { getMovedEnd, getTimedEnd } from '../../../widgets/events/dates/eventTimes';

const MINUTE = 60_000;

export interface CalendarDrop {
  readonly type: CalendarDropType;
  /** The midnight of the day, or the exact time for a column of hours. */
  readonly time: number;
}

/** What a drop changes. "refused" is a task that would be due in the past. */
export type DropChange =
  | { readonly type: 'cards'; readonly edits: readonly RecordEdit<'card'>[] }
  /** A due date of 0 removes it. For a repeating task, the user chooses which occurrences move. */
  | {
      readonly type: 'task';
      readonly task: TaskRecord;
      readonly dueDate: number;
      readonly isRecurring: boolean;
    }
  | { readonly type: 'refused' }
  | {
      readonly type: 'event';
      readonly item: ExternalCalendarItem;
      readonly payload: EventUpdatePayload;
      /** The occurrences to choose from, for an event that repeats. */
      readonly options: readonly RecurrenceScope[];
    };

/** Whether the user must first choose which occurrences of the item change. */
export function isQuestionNeeded(change: DropChange): boolean {
  return change.type === 'event' ? change.options.length > 0 : change.type === 'task' && change.isRecurring;
}

function editCardDates(id: string, dates: Partial<Record<'startDate' | 'dueDate', CardDateValue | null>>) {
  const edits = Object.entries(dates).map(
    ([key, value]) => ({ id, key, value: value && cardRecordDueDateToString(value) }) as RecordEdit<'card'>,
  );
  return { type: 'cards', edits } as const;
}

function dropCard({ id, startDate, dueDate }: CardRecord, { type, time }: CalendarDrop): DropChange {
  if (type === 'sidebar') return editCardDates(id, { startDate: null, dueDate: null });
  if (type === 'slotted')
    return editCardDates(id, { startDate: null, dueDate: { date: time, hasTime: true } });
  const start = startDate ? cardDueDateFromString(startDate) : null;
  const due = dueDate ? cardDueDateFromString(dueDate) : null;
  /** Keeps the time of day in a month, where the hours can't be seen. */
  const moveDate = (value: CardDateValue | null): CardDateValue => {
    const minutes = type === 'monthDay' && value?.hasTime ? getMinuteOfDay(value.date) : 0;
    return { date: atMinuteOfDay(time, minutes), hasTime: minutes > 0 };
  };
  // A card that is due before it starts would disappear from the calendar.
  const limitStart = (value: CardDateValue, latest: CardDateValue) =>
    value.date > latest.date ? latest : value;
  if (!start || !due) {
    const newDue = moveDate(due);
    const newStart = start && limitStart(start, newDue);
    return editCardDates(id, { ...(newStart !== start && { startDate: newStart }), dueDate: newDue });
  }
  const length = daysBetween(due.date, start.date);
  const newDue =
    length === 0 ? moveDate(due) : { date: addDays(time, length).getTime(), hasTime: due.hasTime };
  return editCardDates(id, { startDate: limitStart(moveDate(start), newDue), dueDate: newDue });
}

function dropTask(task: TaskRecord, { type, time }: CalendarDrop, now: number): DropChange | null {
  const isRecurring = isTaskRecurring(task, now);
  if (type === 'sidebar') return { type: 'task', task, dueDate: 0, isRecurring };
  const minutes = type === 'monthDay' && task.dueDate ? getMinuteOfDay(task.dueDate) : 0;
  const dueDate = type === 'monthDay' ? atMinuteOfDay(time, minutes) : time;
  if (dueDate < now) return { type: 'refused' };
  if (dueDate === task.dueDate) return null;
  const earliest = type === 'slotted' ? now + 5 * MINUTE : 0;
  return { type: 'task', task, dueDate: Math.max(dueDate, earliest), isRecurring };
}

/** Returns the end of an event after its start moves. Its length stays the same, unless it had no time before. */
export function getEventEnd(item: ExternalCalendarItem, start: number, isAllDay: boolean): number {
  if (!isAllDay) return item.isAllDay ? getTimedEnd(item, start) : getMovedEnd(item, start);
  return addDays(item.endDateTime, differenceInCalendarDays(start, item.startDateTime)).getTime();
}

/** Moves an event to another day or time. */
export function moveEvent(item: ExternalCalendarItem, start: number, isAllDay: boolean): DropChange {
  return {
    type: 'event',
    item,
    payload: { startDateTime: start, endDateTime: getEventEnd(item, start, isAllDay), isAllDay },
    options: item.entity.isRecurrent ? getMoveScopes(item.startDateTime, start) : [],
  };
}

function dropEvent(item: ExternalCalendarItem, { type, time }: CalendarDrop): DropChange {
  if (type === 'slotted') return moveEvent(item, time, false);
  return moveEvent(item, atMinuteOfDay(time, getMinuteOfDay(item.startDateTime)), item.isAllDay);
}

/** A task always has a time of day, and an event always has a date. */
export function canDropOn({ type }: DraggableItem, target: CalendarDropType): boolean {
  return !(type === 'task' && target === 'allDay') && !(type === 'external' && target === 'sidebar');
}

/** Returns null if the drop changes nothing. */
export function getDropChange(item: DraggableItem, drop: CalendarDrop, now: number): DropChange | null {
  if (!canDropOn(item, drop.type)) return null;
  // A click that slips must not complain about a task in the past.
  if (drop.type === 'slotted' && !item.isAllDay && drop.time === item.startDateTime) return null;
  switch (item.type) {
    case 'card':
      return dropCard(item.entity, drop);
    case 'task':
      return dropTask(item.entity, drop, now);
    case 'external': {
      const change = dropEvent(item, drop);
      const isMoved =
        change.type === 'event' &&
        (change.payload.startDateTime !== item.startDateTime || change.payload.isAllDay !== item.isAllDay);
      return isMoved ? change : null;
    }
  }
}
