import type { CardRecord } from '../../../../model/records/CardRecord';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { CalendarEventRecord } from './CalendarEventRecord';

interface CalendarItem<Type, Entity> {
  readonly type: Type;
  readonly entity: Entity;
  /** In epoch milliseconds. */
  readonly startDateTime: number;
  readonly endDateTime: number;
  readonly isAllDay: boolean;
}

export interface ExternalCalendarItem extends CalendarItem<'external', CalendarEventRecord> {
  readonly meta?: {
    /** The calendar's color. */
    readonly color: string;
    /** 1 for the part of an event that continues after midnight. */
    readonly partId: number | null;
    readonly isInReadOnlyCalendar?: boolean;
  };
}

/** One item of the calendar views: an event of a connected account, a card or a task. */
export type MyCalendarEvent =
  ExternalCalendarItem | CalendarItem<'card', CardRecord> | CalendarItem<'task', TaskRecord>;
