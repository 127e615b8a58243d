import { isSameDay } from 'date-fns';
import { type CSSProperties, use } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CalendarCreation } from './CalendarCreation';
import { myCalendarConfig } from './dayLayout';
import { CalendarItemActionsContext } from './items/CalendarItemActions';
import { isShortDuration } from './items/useItemResize';
import { getTimeOffset } from './wallClock';
import './MyCalendarItemPreview.css';

const HALF_HOUR = 30 * 60_000;

interface MyCalendarItemPreviewProps extends Pick<CalendarCreation, 'startDateTime' | 'endDateTime'> {
  /** The color of the calendar that a new event goes to. */
  color: string | undefined;
}

/** The event that the user is drawing in a day column. */
export function MyCalendarItemPreview({ startDateTime, endDateTime, color }: MyCalendarItemPreviewProps) {
  const formatTime = use(CalendarItemActionsContext)?.formatTime;
  const top = getTimeOffset(startDateTime);
  const bottom = isSameDay(startDateTime, endDateTime)
    ? getTimeOffset(endDateTime)
    : 24 * myCalendarConfig.cellHeight;
  const duration = endDateTime - startDateTime;
  const style: CSSProperties & { '--label'?: string | undefined } = {
    '--label': color,
    insetBlockStart: top,
    blockSize: bottom - top,
    fontSize: isShortDuration(duration) ? '60%' : undefined,
  };
  return (
    <div className="MyCalendarItemPreview" style={style}>
      {duration >= HALF_HOUR && (
        <div>
          <FormattedMessage id="_.untitled" />
        </div>
      )}
      {formatTime?.(startDateTime)} – {formatTime?.(endDateTime)}
    </div>
  );
}
