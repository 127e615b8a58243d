import { classNames } from '../../../kit/utils/classNames';
import './CalendarDot.css';

interface CalendarDotProps {
  /** Invisible if there is no color. */
  color?: string | undefined;
  size?: 'default' | 'small' | undefined;
}

/** A dot in the color of a calendar. */
export function CalendarDot({ color, size = 'default' }: CalendarDotProps) {
  return (
    <span
      className={classNames('CalendarDot', size === 'small' && 'CalendarDot--small')}
      style={{ backgroundColor: color }}
      aria-hidden
    />
  );
}
