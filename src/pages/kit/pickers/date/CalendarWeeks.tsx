import { chunk } from 'es-toolkit';
import type { ReactNode } from 'react';
import { classNames } from '../../utils/classNames';
import type { CalendarDay } from './CalendarDay';
import './CalendarWeeks.css';

interface CalendarWeeksProps {
  className: string;
  days: CalendarDay[];
  renderDay: (day: CalendarDay) => ReactNode;
  rowDensity?: 'none' | 'comfortable' | undefined;
  theme?: 'default' | 'filter' | undefined;
  'aria-label'?: string | undefined;
}

/** A grid of days in rows of seven. */
export function CalendarWeeks({
  className,
  days,
  renderDay,
  rowDensity = 'none',
  theme = 'default',
  'aria-label': label,
}: CalendarWeeksProps) {
  return (
    <table
      // biome-ignore lint/a11y/noNoninteractiveElementToInteractiveRole: the grid needs the arrow keys
      role="grid"
      className={classNames(
        'CalendarWeeks',
        className,
        rowDensity === 'comfortable' && 'CalendarWeeks--comfortable',
        theme === 'filter' && 'CalendarWeeks--filterTheme',
      )}
      aria-label={label}
    >
      <tbody>
        {chunk(days, 7).map((week) => (
          <tr key={week[0]?.key}>
            {week.map((day) => (
              <td key={day.key}>{renderDay(day)}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
