import { createContext, type KeyboardEvent, type MouseEvent, type PointerEvent } from 'react';
import type { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { UndatedItem } from '../../../data/calendar/myCalendar/localItems';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem, MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';

export type CalendarItemTime = Omit<MyCalendarEvent, 'entity' | 'meta'>;

export interface OpenItemOptions {
  /** Opens a card with its chat showing. */
  readonly chatVisible?: boolean;
}

export type DraggableItem = MyCalendarEvent | UndatedItem['item'];

/**
 * What the tiles of a calendar can do. They share these functions, which must be stable, because a calendar
 * draws hundreds of tiles at once.
 */
export interface CalendarItemActions {
  open(item: DraggableItem, options?: OpenItemOptions): void;
  /** Opens the item's context menu. */
  openMenu(item: MyCalendarEvent, event: MouseEvent): void;
  startDrag(item: DraggableItem, event: PointerEvent<HTMLElement>): void;
  /** Moves the item with Alt and the arrow keys, or changes its length if Shift is pressed too. */
  moveByKey(item: MyCalendarEvent, event: KeyboardEvent): void;
  /** Changes the end of an event. */
  resize(item: ExternalCalendarItem, endDateTime: number): void;
  setTaskStatus(taskId: string, status: TaskStatus): void;
  setCardChecked(cardId: string, isChecked: boolean): void;
  formatTime(time: number): string;
  /** Says when an item takes place, for screen readers. */
  describeTime(item: CalendarItemTime): string;
}

export const CalendarItemActionsContext = createContext<CalendarItemActions | null>(null);

export function getCalendarItemId({ type, entity, ...item }: DraggableItem): string {
  if (type !== 'external') return `${type}:${entity.id}`;
  // Two accounts can share a calendar.
  const { providerRecordId, calendarId, id } = entity as CalendarEventRecord;
  return `event:${providerRecordId}:${calendarId}:${id}:${('meta' in item && item.meta?.partId) ?? null}`;
}
