import { useNow } from '../../kit/hooks/useNow';
import './TimeTrackerClock.css';

/** In milliseconds. Timers drift, so a tick per second would sometimes skip a number. */
export const TICK_INTERVAL = 250;

interface TimeTrackerClockProps {
  /** In epoch milliseconds. */
  startTime: number;
  /** "inline" takes the size of the surrounding text. */
  size?: 'large' | 'inline' | undefined;
}

/** Shows the time since `startTime` as hours, minutes and seconds. */
export function TimeTrackerClock({ startTime, size = 'large' }: TimeTrackerClockProps) {
  const now = useNow({ interval: TICK_INTERVAL });
  // The start time comes from the service, whose clock may be ahead of this one.
  const seconds = Math.max(0, Math.floor((now - startTime) / 1000));
  const parts = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60];
  return (
    <span className={`TimeTrackerClock TimeTrackerClock--${size}`} role="timer" dir="ltr">
      {parts.map((part) => String(part).padStart(2, '0')).join(':')}
    </span>
  );
}
