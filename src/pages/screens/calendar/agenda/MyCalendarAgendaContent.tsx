/*
 * Lists the calendar day by day, each with a heading and its rows. createAgenda does the sorting
 * and splitting; this component only draws the result and places the line for the present moment
 * in front of the row it names.
 */
import { getDate, getISODay, isSameDay } from 'date-fns';
import { Fragment, memo, useMemo } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { classNames } from '../../../kit/utils/classNames';
import type { CalendarSources } from '../../../widgets/calendarGrid/calendarSources';
import { getCalendarItemId } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { createAgenda } from './agendaRows';
import { MyCalendarAgendaRow } from './MyCalendarAgendaRow';
import './MyCalendarAgendaContent.css';

interface MyCalendarAgendaContentProps {
  sources: CalendarSources;
  dateRangeStart: number;
  now: number;
}

/** The calendar as a list of ten days. */
export const MyCalendarAgendaContent = memo(function MyCalendarAgendaContent({
  sources,
  dateRangeStart,
  now,
}: MyCalendarAgendaContentProps) {
  // A new `now` rebuilds the list too, since which rows are over and where the line stands both
  // depend on it.
  const days = useMemo(() => createAgenda(sources, dateRangeStart, now), [sources, dateRangeStart, now]);
  return (
    <div className="MyCalendarAgendaContent">
      {days.map(({ day, rows, nowIndex }) => {
        const isToday = isSameDay(day, now);
        // getISODay counts from 1 for Monday to 7 for Sunday, and the number becomes part of the
        // message id.
        const weekday = getISODay(day) as IsoWeekday;
        // Today's midnight is also earlier than now, so the past style has to exclude today. A
        // nowIndex of -1 matches no row and draws no line.
        return (
          <section key={day} className="MyCalendarAgendaContent__day">
            <h2
              className={classNames(
                'MyCalendarAgendaContent__heading',
                isToday && 'MyCalendarAgendaContent__heading--isToday',
                day < now && !isToday && 'MyCalendarAgendaContent__heading--isPast',
              )}
            >
              <b>{getDate(day)}</b>
              <FormattedMessage id={`_.iso-weekday.${weekday}`} />
            </h2>
            <div className="MyCalendarAgendaContent__rows">
              {rows.map((row, index) => (
                <Fragment key={getCalendarItemId(row.item)}>
                  {index === nowIndex && <div className="MyCalendarAgendaContent__now" />}
                  <MyCalendarAgendaRow {...row} />
                </Fragment>
              ))}
            </div>
          </section>
        );
      })}
    </div>
  );
});
