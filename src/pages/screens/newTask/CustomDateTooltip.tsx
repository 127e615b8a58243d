import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { ButtonsBar } from '../../kit/buttons/ButtonsBar';
import { EnterSubmits } from '../../widgets/reminders/EnterSubmits';
import { ReminderTimePicker } from '../../widgets/reminders/ReminderTimePicker';
import './CustomDateTooltip.css';

interface CustomDateTooltipProps {
  /** The earliest time that can be confirmed. */
  now: number;
  timestamp: number;
  isoWeekStartDay: number;
  onChange: (timestamp: number) => void;
}

/** A date and time picker that calls `onChange` only when the user clicks "Set". */
export function CustomDateTooltip({ now, timestamp, isoWeekStartDay, onChange }: CustomDateTooltipProps) {
  const { formatMessage } = useI18n();
  const [pick, setPick] = useState({ from: timestamp, time: timestamp });
  const picked = pick.from === timestamp ? pick.time : timestamp;
  return (
    <EnterSubmits>
      <div className="CustomDateTooltip">
        <ReminderTimePicker
          minimum={now}
          timestamp={picked === timestamp ? Math.max(timestamp, now) : picked}
          isoWeekStartDay={isoWeekStartDay}
          onChange={(time) => setPick({ from: timestamp, time })}
        />
        <footer className="CustomDateTooltip__footer">
          <ButtonsBar
            ids={['set']}
            submitId="set"
            renderButton={() => formatMessage('_.buttons.set')}
            onClick={() => onChange(Math.max(picked, now))}
          />
        </footer>
      </div>
    </EnterSubmits>
  );
}
