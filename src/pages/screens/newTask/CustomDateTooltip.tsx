import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { correctPickedTime, getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import { ButtonsBar } from '../../kit/buttons/ButtonsBar';
import { EnterSubmits } from '../../widgets/reminders/EnterSubmits';
import { ReminderTimePicker } from '../../widgets/reminders/ReminderTimePicker';
import './CustomDateTooltip.css';

interface CustomDateTooltipProps {
  /** The time at which the window was shown. */
  now: number;
  /** The time that is proposed, unless it is too close. */
  timestamp: number;
  isoWeekStartDay: number;
  onChange: (timestamp: number) => void;
}

/** A date and time picker that calls `onChange` only when the user clicks "Set". */
export function CustomDateTooltip({ now, timestamp, isoWeekStartDay, onChange }: CustomDateTooltipProps) {
  const { formatMessage } = useI18n();
  const minimum = getMinimumCustomTimestamp(now);
  const [picked, setPicked] = useState(Math.max(timestamp, minimum));
  return (
    <EnterSubmits>
      <div className="CustomDateTooltip">
        <ReminderTimePicker
          minimum={minimum}
          timestamp={picked}
          isoWeekStartDay={isoWeekStartDay}
          onChange={setPicked}
        />
        <footer className="CustomDateTooltip__footer">
          <ButtonsBar
            ids={['set']}
            submitId="set"
            renderButton={() => formatMessage('_.buttons.set')}
            onClick={() => onChange(correctPickedTime(picked, Date.now()))}
          />
        </footer>
      </div>
    </EnterSubmits>
  );
}
