/*
 * Gathers what the calendar's tiles can do into one object, and turns arrow keys into moves and
 * resizes. A key press becomes a target time, then a change of the same kind that a drop makes,
 * and applyDrop carries it out. After an accepted move, the view follows the item and the new time
 * is announced. The handlers are stable callbacks that see the latest options, so the object
 * itself need not be rebuilt when those change.
 */
import { addDays, differenceInCalendarDays } from 'date-fns';
import { type KeyboardEvent, useCallback, useMemo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { updateTaskStatus } from '../../data/tasks/updateTaskStatus';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { announce } from '../../kit/utils/announce';
import type {
  CalendarItemActions,
  CalendarItemTime,
} from '../../widgets/calendarGrid/items/CalendarItemActions';
import { getResizedEnd } from '../../widgets/calendarGrid/items/useItemResize';
import { describeItemTime, useTimeFormatter } from '../../widgets/calendarGrid/useTimeFormatter';
import { atMinuteOfDay, getMinuteOfDay, moveByQuarters } from '../../widgets/calendarGrid/wallClock';
import { useChangeTaskStatus } from '../../widgets/subTasks/useChangeTaskStatus';
import { type DropChange, getDropChange, moveEvent } from './drag/calendarDrop';
import { useCheckCards } from './useCheckCards';

interface ActionsOptions extends Pick<CalendarItemActions, 'open' | 'openMenu' | 'startDrag'> {
  /** Whether the calendar shows the hours, so that items can be moved between them. */
  hasHours: boolean;
  /**
   * Also receives null and refused changes from the keyboard, so it has to handle both.
   */
  applyDrop: (item: MyCalendarEvent, change: DropChange | null) => void;
  /** Called before a key moves an item or changes its length. */
  onStep: () => void;
  /** Follows an item that a key has moved out of view. */
  showDay: (time: number) => void;
}

/**
 * The result can be empty; the announcement then falls back to a text for untitled items.
 */
function getItemName({ type, entity }: MyCalendarEvent): string {
  if (type === 'external') return entity.summary;
  return type === 'card' ? entity.name : entity.title;
}

/** Days and quarter hours to move by, for the arrow keys. */
const STEPS: Partial<Record<string, readonly [days: number, quarters: number]>> = {
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
};

/** Returns what the tiles can do. The result changes only with the language or the time format. */
export function useCalendarActions({
  open,
  openMenu,
  startDrag,
  hasHours,
  applyDrop,
  onStep,
  showDay,
}: ActionsOptions): CalendarItemActions {
  const { locale, formatMessage } = useI18n();
  const formatTime = useTimeFormatter();
  const describeTime = useCallback(
    (item: CalendarItemTime) => describeItemTime(item, locale, formatTime),
    [locale, formatTime],
  );
  const changeTaskStatus = useChangeTaskStatus((id, status, client) => updateTaskStatus(id, status)(client));
  const setCardChecked = useCheckCards();

  // Keeps the start and replaces the end. Shift with an arrow key ends up here too.
  const resize: CalendarItemActions['resize'] = useStableCallback((item, endDateTime) => {
    const { startDateTime, isAllDay, entity } = item;
    const payload = { startDateTime, endDateTime, isAllDay };
    // A recurrent event offers three scopes for the change, any other event none.
    const options = entity.isRecurrent ? (['onlyThis', 'allEvents', 'thisAndFollowing'] as const) : [];
    applyDrop(item, { type: 'event', item, payload, options });
  });

  // Alt with an arrow key moves the item, and adding Shift changes an event's length. Other keys
  // return before preventDefault, so they keep their usual effect.
  const moveByKey = useStableCallback((item: MyCalendarEvent, event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step || !event.altKey) return;
    event.preventDefault();
    onStep();
    // In a right-to-left layout the next day is on the left, so the sign of the days is turned:
    // ArrowLeft then gives 1 instead of -1. Up and down stay as they are.
    const isRtl = event.currentTarget.matches(':dir(rtl)');
    const [days, quarters] = [step[0] * (isRtl ? -1 : 1), step[1]];
    const { startDateTime, isAllDay } = item;
    // Quarter hours make sense only for an item with a time of day in a view that shows the hours.
    const isTimed = hasHours && !isAllDay;
    const announceTime = (start: number, end: number) => {
      const name = getItemName(item) || formatMessage('_.untitled');
      announce(`${name}: ${describeTime({ ...item, startDateTime: start, endDateTime: end })}`);
    };
    const move = (change: DropChange | null, time: number) => {
      applyDrop(item, change);
      // A move that is not possible ends here, so the view does not jump and no new time is
      // announced.
      if (!change || change.type === 'refused') return;
      showDay(time);
      // Without the hours, only the day changes.
      const start = isTimed ? time : atMinuteOfDay(time, getMinuteOfDay(startDateTime));
      const end = addDays(item.endDateTime, differenceInCalendarDays(start, startDateTime)).getTime();
      announceTime(start, change.type === 'event' ? change.payload.endDateTime : end);
    };
    // Up and down have no quarter hours to move by here. An all-day item in a view with hours
    // stays where it is; in a month, ArrowDown takes an item from 10 March to 17 March. This comes
    // before the test for Shift, which therefore makes no difference in a month.
    if (quarters !== 0 && !isTimed) {
      if (hasHours) return;
      // In a month, the weeks are above each other.
      const time = atMinuteOfDay(addDays(startDateTime, quarters * 7).getTime(), 0);
      // The target is the start of the day; move puts the item's own time of day back for the
      // announcement.
      return move(getDropChange(item, { type: 'monthDay', time }, Date.now()), time);
    }
    if (event.shiftKey) {
      // Just external events can change their length, and just with up and down. A null end means
      // that there is nothing to change.
      const end = item.type === 'external' && quarters !== 0 ? getResizedEnd(item, quarters) : null;
      // The second test lets TypeScript narrow the item to an event for the call of resize.
      if (end === null || item.type !== 'external') return;
      resize(item, end);
      announceTime(startDateTime, end);
      return;
    }
    // Left and right have 0 quarters and so move by days. addDays works on the local calendar, so
    // the time of day survives a clock change.
    const time = quarters ? moveByQuarters(startDateTime, quarters) : addDays(startDateTime, days).getTime();
    if (item.type === 'external') return move(moveEvent(item, time, isAllDay), time);
    // Names the place where a pointer would have dropped the item. The two day targets take
    // midnight, while move still gets the full time.
    const type = isTimed ? 'slotted' : hasHours ? 'allDay' : 'monthDay';
    move(getDropChange(item, { type, time: isTimed ? time : atMinuteOfDay(time, 0) }, Date.now()), time);
  });

  // A dependency that is new on each render would renew this object, and with it everything that
  // reads the actions from the context.
  return useMemo(
    () => ({
      open,
      openMenu,
      startDrag,
      moveByKey,
      resize,
      setTaskStatus: (id, status) => void changeTaskStatus(id, status),
      setCardChecked,
      formatTime,
      describeTime,
    }),
    [
      open,
      openMenu,
      startDrag,
      moveByKey,
      resize,
      changeTaskStatus,
      setCardChecked,
      formatTime,
      describeTime,
    ],
  );
}
