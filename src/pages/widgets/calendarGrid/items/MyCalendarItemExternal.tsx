/*
 * Draws an event as a calendar tile, either as a single line or as tall as the part of the event
 * in its day column. The end comes from the resize hook, so height, time text and description all
 * follow the pointer before anything is saved. The length of the visible part then selects the
 * classes and the number of lines, and the event's own record decides whether it can be edited and
 * how an invitation looks.
 */
import { isSameDay } from 'date-fns';
import { Cake, MapPin } from 'lucide-react';
import { type CSSProperties, use } from 'react';
import { shortenStartTime } from '../../../../i18n/formatting/shortenStartTime';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { classNames } from '../../../kit/utils/classNames';
import { myCalendarConfig } from '../dayLayout';
import { getTimeOffset, QUARTER_HEIGHT } from '../wallClock';
import { CalendarItemActionsContext } from './CalendarItemActions';
import { CalendarTile } from './CalendarTile';
import { hasEventMenu } from './eventMenu';
import type { MyCalendarItemProps } from './MyCalendarItemProps';
import { isShortDuration, useItemResize } from './useItemResize';

type MyCalendarItemExternalProps = MyCalendarItemProps & { item: ExternalCalendarItem };

const HOUR = 3_600_000;
const LINE_HEIGHT = 15;
const COLUMN_HEIGHT = 24 * myCalendarConfig.cellHeight;

const NO_BREAK_SPACE = '\u00a0';
/** The line could otherwise also wrap between a dash and a no-break space. */
const WORD_JOINER = '\u2060';

/** In a narrow tile, the times wrap only between the start and the end. */
function keepInLine(time: string): string {
  return time.replaceAll(' ', NO_BREAK_SPACE);
}

function EventIcon({ event: { eventType, isRecurrent } }: { event: CalendarEventRecord }) {
  // The event type goes first, so a recurrent birthday shows the cake and not the recurrence icon.
  if (eventType === 'birthday') return <Cake className="MyCalendarItem__icon" aria-hidden />;
  if (eventType === 'workingLocation') return <MapPin className="MyCalendarItem__icon" aria-hidden />;
  return isRecurrent && <span className="MyCalendarItem__icon MyCalendarItem__icon--isRecurrent" />;
}

/** Returns the part of the event that lies in its day column. */
function getVisiblePart({ startDateTime, meta }: ExternalCalendarItem, end: number) {
  const isContinuation = meta?.partId === 1;
  // An event that ends at midnight ends on another day by this check, so its first part reaches
  // the bottom of the column instead of offset 0.
  const endsToday = isContinuation || isSameDay(startDateTime, end);
  const top = isContinuation ? 0 : getTimeOffset(startDateTime);
  const bottom = endsToday ? getTimeOffset(end) : COLUMN_HEIGHT;
  // An hour is 48 units high. From 9:00 to 10:30 the difference is 72, which gives a height of 70
  // and a duration of 1.5 hours. The minimum applies to the height only, so a very short part
  // still reports its real duration.
  return { height: Math.max(bottom - top, QUARTER_HEIGHT) - 2, duration: ((bottom - top) / 48) * HOUR };
}

export function MyCalendarItemExternal({
  height = 'halfSlot',
  showTime = true,
  isDraggable = true,
  style,
  ...tileProps
}: MyCalendarItemExternalProps) {
  const { formatMessage } = useI18n();
  const { item, isInDragOverlay } = tileProps;
  const actions = use(CalendarItemActionsContext);
  const { entity: event, meta, startDateTime, isAllDay } = item;
  // While the lower edge is dragged, `end` differs from `item.endDateTime`. Use `end` for whatever
  // is shown, or the tile would contradict its own height.
  const { end, isResizing, start } = useItemResize(item);
  const isTimed = height === 'durationBased' && !isAllDay;
  const part = isTimed ? getVisiblePart(item, end) : null;
  // Needed both for moving the tile and for the resize handle.
  const isEditable = event.editable && isDraggable;
  const { responseRequested: isAsked, responseStatus: response } = event;
  const { NEEDS_ACTION, DECLINED, TENTATIVE } = CalendarEventAttendeeStatus;
  // This also decides where the time may wrap. Under an hour the break comes before the dash, so a
  // narrow tile shows just the start on its first line; otherwise the dash stays with the start
  // and the end goes below.
  const isShort = part !== null && part.duration < HOUR;
  const isRow = part !== null && isShortDuration(part.duration);
  const endText = isAllDay ? undefined : actions?.formatTime(end);
  // All-day items have no `endText`, which leaves this empty and hides the time altogether.
  const startTime =
    actions && endText && keepInLine(shortenStartTime(actions.formatTime(startDateTime), endText));
  const endTime = endText && keepInLine(endText);
  // Two line heights are held back before the rest is divided. A part of 90 minutes is 70 high, so
  // (70 - 30) / 15 rounds up to 3 lines. Parts of up to an hour, and tiles without a measured
  // part, get 1.
  const lines = part && part.duration > HOUR ? Math.ceil((part.height - 2 * LINE_HEIGHT) / LINE_HEIGHT) : 1;
  // The computed height and the raised z-index are spread after the caller's `style`, so they win
  // over it.
  return (
    <CalendarTile
      {...tileProps}
      className={classNames(
        'MyCalendarItem--event',
        part && 'MyCalendarItem--tall',
        part && lines === 1 && 'MyCalendarItem--oneLine',
        isShort && 'MyCalendarItem--short',
        isRow && 'MyCalendarItem--row',
        part && part.duration < HOUR / 2 && 'MyCalendarItem--tiny',
        isAsked && (response === NEEDS_ACTION || response === DECLINED) && 'MyCalendarItem--isAsked',
        isAsked && response === TENTATIVE && 'MyCalendarItem--isTentative',
        response === DECLINED && 'MyCalendarItem--isDeclined',
        isResizing && 'MyCalendarItem--isResizing',
      )}
      style={
        {
          ...style,
          '--label': meta?.color,
          '--lines': lines,
          ...(part && { blockSize: part.height }),
          ...(isResizing && { zIndex: 'var(--MyCalendarCells-front)' }),
        } as CSSProperties
      }
      isDraggable={isEditable}
      hasMenu={hasEventMenu(event)}
      description={actions?.describeTime({ ...item, endDateTime: end })}
      title={
        <>
          <EventIcon event={event} />
          {event.summary || formatMessage('_.untitled')}
        </>
      }
      after={
        <>
          {showTime && startTime && (
            <time dir="auto" aria-hidden>
              {isShort
                ? `${startTime} –${WORD_JOINER}${NO_BREAK_SPACE}${endTime}`
                : `${startTime}${NO_BREAK_SPACE}– ${endTime}`}
            </time>
          )}
          {isTimed && isEditable && !isInDragOverlay && (
            <span className="MyCalendarItemResizeHandle" onPointerDown={start} />
          )}
        </>
      }
    />
  );
}
