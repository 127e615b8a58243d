import { endOfDay, isSameDay } from 'date-fns';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { isOverlapping, type TimeInterval } from './dayLayout';

function reportStrangeInterval(item: TimeInterval, bounds: TimeInterval): void {
  VelmoErrorReporter.addBreadcrumb({
    message: 'strange interval',
    category: 'myCalendar',
    level: 'info',
    data: {
      eventStart: item.startDateTime,
      eventEnd: item.endDateTime,
      containingIntervalStart: bounds.startDateTime,
      containingIntervalEnd: bounds.endDateTime,
    },
  });
  VelmoErrorReporter.captureException(new Error('computeAllDayLayout(): an item ends before it starts'));
}

interface DayItem extends TimeInterval {
  readonly isAllDay?: boolean;
  readonly type?: 'external' | 'card' | 'task';
}

/**
 * A task or card with a time is due at that moment. Its half hour only gives it a height among the hours, and must not
 * carry what is due shortly before midnight over to the next day.
 */
export function getLastMoment({ type, isAllDay, startDateTime, endDateTime }: DayItem): number {
  return isAllDay || !type || type === 'external' ? endDateTime : startDateTime;
}

/**
 * Stacks all-day items, and items of several days, in lanes. Lane 0 is the top row. Items that touch the same
 * day never share a lane, whatever their hours.
 */
export function computeAllDayLayout<Item extends DayItem>(
  items: readonly Item[],
  bounds: TimeInterval,
): Item[][] {
  const spans = new Map<Item, TimeInterval>();
  for (const item of items) {
    // The added millisecond keeps items without length, and those that end exactly at the first midnight.
    const lastMoment = getLastMoment(item);
    const interval = { startDateTime: item.startDateTime, endDateTime: lastMoment + 1 };
    if (interval.startDateTime > interval.endDateTime) reportStrangeInterval(item, bounds);
    else if (isOverlapping(interval, bounds)) {
      spans.set(item, {
        startDateTime: Math.max(item.startDateTime, bounds.startDateTime),
        endDateTime: Math.min(endOfDay(lastMoment).getTime(), bounds.endDateTime),
      });
    }
  }
  const getVisibleLength = ([item, span]: [Item, TimeInterval]) => {
    // The stored end of an all-day item is the midnight at which its last day begins.
    const end = item.isAllDay ? span.endDateTime : Math.min(bounds.endDateTime, item.endDateTime);
    // What ended at the first midnight comes last.
    if (!item.isAllDay && item.startDateTime < bounds.startDateTime && end <= bounds.startDateTime) return -1;
    // What only takes some hours of a day is in the order of its times.
    const lastMoment = Math.max(item.startDateTime, getLastMoment(item) - 1);
    const isWithinDay = !item.isAllDay && isSameDay(item.startDateTime, lastMoment);
    return isWithinDay ? 0 : end - span.startDateTime;
  };
  let remaining = [...spans]
    .map((entry) => ({ entry, length: getVisibleLength(entry) }))
    .sort((a, b) => b.length - a.length || a.entry[1].startDateTime - b.entry[1].startDateTime)
    .map(({ entry }) => entry);

  const lanes: Item[][] = [];
  while (remaining.length > 0) {
    const lane: typeof remaining = [];
    const rest: typeof remaining = [];
    for (const entry of remaining) {
      const isFree = !lane.some(([, span]) => isOverlapping(span, entry[1]));
      (isFree ? lane : rest).push(entry);
    }
    lanes.push(lane.map(([item]) => item));
    remaining = rest;
  }
  return lanes;
}
