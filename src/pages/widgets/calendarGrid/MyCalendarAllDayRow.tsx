import { endOfDay } from 'date-fns';
import { ChevronDown, ChevronUp } from 'lucide-react';
import { type CSSProperties, memo, useMemo, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { classNames } from '../../kit/utils/classNames';
import { type CalendarCreation, createAllDay } from './CalendarCreation';
import { type CalendarSources, getAllDayItems } from './calendarSources';
import { computeAllDayLayout } from './computeAllDayLayout';
import { getDropTargetProps } from './dropTargets';
import { MultidayRow } from './MultidayRow';
import type { IsWeekend } from './useIsWeekend';
import './MyCalendarAllDayRow.css';

/** With more lanes the row can be collapsed, and then it shows one less. */
const MAX_LANES = 4;
const COLLAPSED_LANES = 3;

interface MyCalendarAllDayRowProps {
  days: readonly number[];
  isWeekend: IsWeekend;
  sources: CalendarSources;
  now: number;
  onCreate: (creation: CalendarCreation) => void;
}

/**
 * The items above the hours that last whole days. Without items, the row stays as a place to drop them: if it appeared
 * only for a drag, it would move the hours under the pointer.
 */
export const MyCalendarAllDayRow = memo(function MyCalendarAllDayRow({
  days,
  isWeekend,
  sources,
  now,
  onCreate,
}: MyCalendarAllDayRowProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const startDateTime = days[0] ?? now;
  const endDateTime = endOfDay(days.at(-1) ?? now).getTime();
  const lanes = useMemo(
    () => computeAllDayLayout(getAllDayItems(sources), { startDateTime, endDateTime }),
    [sources, startDateTime, endDateTime],
  );
  const canCollapse = lanes.length > MAX_LANES;
  const Chevron = isExpanded ? ChevronUp : ChevronDown;
  const text = <FormattedMessage id="_.calendar.all-day" />;
  return (
    <div className="MyCalendarAllDayRow" style={{ '--days': days.length } as CSSProperties}>
      <div className="MyCalendarAllDayRow__label">
        {canCollapse ? (
          <button type="button" aria-expanded={isExpanded} onClick={() => setIsExpanded(!isExpanded)}>
            {text}
            <Chevron className="u-small-icon" aria-hidden />
          </button>
        ) : (
          text
        )}
      </div>
      <div className="MyCalendarAllDayRow__main">
        <div className="MyCalendarAllDayRow__days">
          {days.map((day) => (
            // biome-ignore lint/a11y/noStaticElementInteractions: a shortcut opens the same dialog.
            // biome-ignore lint/a11y/useKeyWithClickEvents: a shortcut opens the same dialog.
            <div
              key={day}
              className={classNames(isWeekend(day) && 'MyCalendarAllDayRow__weekend')}
              {...getDropTargetProps('allDay', day)}
              onClick={() => onCreate(createAllDay(day))}
            />
          ))}
        </div>
        <MultidayRow
          itemLanes={lanes}
          startDateTime={startDateTime}
          endDateTime={endDateTime}
          now={now}
          maxRows={isExpanded || !canCollapse ? lanes.length : COLLAPSED_LANES}
          onShowMoreClick={() => setIsExpanded(true)}
        />
      </div>
    </div>
  );
});
