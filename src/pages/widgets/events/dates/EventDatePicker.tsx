/*
 * The picker owns no dates: it shows the `value` it gets, and each edit sends a complete new value
 * through `onChange`. Edits of the start, the end and "All day" first go through the functions of
 * `eventTimes`, which may move the other end of the event too. The row shows only the fields that
 * the event needs, and a link below its calendars opens a dialog that edits the same value with
 * both dates in view. Reminders are only displayed.
 */
import { Bell } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { Switch } from '../../../kit/toggles/Switch';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../kit/utils/classNames';
import { RecurrencePicker } from '../recurrence/RecurrencePicker';
import { DatePicker } from './DatePicker';
import { DateTimePicker } from './DateTimePicker';
import { isMultiDay, setEventAllDay, setEventEnd, setEventEndTime, setEventStart } from './eventTimes';
import { TimeField } from './TimeField';
import './EventDatePicker.css';

const MINUTES_PER_HOUR = 60;
const MINUTES_PER_DAY = 1440;

/**
 * These fields change together: a new start can move the end, and "All day" can change both times.
 */
type EventDates = Pick<EventFormPayload, 'startDateTime' | 'endDateTime' | 'isAllDay' | 'recurrence'>;

interface EventDatePickerProps {
  value: EventDates;
  /**
   * Gets all the fields, not just the changed ones, so the caller can replace its value.
   */
  onChange: (value: EventDates) => void;
  /** Set while the rule of the event's series is being read. */
  recurrenceLoading: boolean;
  /** Set if that rule can't be shown. */
  recurrenceUnreadable?: boolean | undefined;
  /** When the event's reminders ring, in minutes before the start. */
  reminderMinutes?: readonly number[] | undefined;
  disabled?: boolean | undefined;
}

/** The times of an event in one line, with a dialog for events that last several days. */
export function EventDatePicker({
  value,
  onChange,
  recurrenceLoading,
  recurrenceUnreadable = false,
  reminderMinutes = [],
  disabled = false,
}: EventDatePickerProps) {
  const { formatMessage } = useI18n();
  // The dialog is placed at the row, because the link that opens it sits in a popover that closes
  // first.
  const row = useRef<HTMLDivElement>(null);
  const [isOptionsOpen, setIsOptionsOpen] = useState(false);
  const { startDateTime, endDateTime, isAllDay, recurrence } = value;
  // The dates wait for the rule, while `RecurrencePicker` gets `disabled` and `loading` separately
  // and can tell the two apart.
  const isLocked = disabled || recurrenceLoading;
  // Compares calendar days, not the length: an event from 22:00 to 1:00 has two days, and so does
  // one from 21:00 to midnight.
  const hasTwoDays = isMultiDay(value);
  const from = formatMessage('_.from');
  const to = formatMessage('_.to');
  // The end usually moves along: if an event from 10:00 to 11:00 gets the start 14:00, it ends at
  // 15:00. One that lasts a day or longer keeps an end that is still later.
  const setStart = (time: number) => onChange(setEventStart(value, time));
  // An end that isn't after the start moves the start: if an event from 10:00 to 11:00 gets the
  // end 8:00, it begins at 7:00. An all-day event only has its start moved to the new end if that
  // is earlier.
  const setEnd = (time: number) => onChange(setEventEnd(value, time));
  const renderFooter = ({ close }: { close: () => void }) => (
    <div className="EventDatePicker__footer">
      <ButtonInlineText
        theme="action"
        onClick={() => {
          // The calendar closes before the dialog opens, so that the two don't lie on top of each
          // other.
          close();
          setIsOptionsOpen(true);
        }}
      >
        <FormattedMessage id="_.buttons.more-options" />
      </ButtonInlineText>
    </div>
  );

  // An event within one day shows one date and two times, an all-day event two dates and no times,
  // and a timed event over two days shows all four. The time of the end goes through
  // `setEventEndTime` rather than `setEnd`, since the day in the field's value may not be the one
  // that is meant: for 21:00 to 1:00, an end at 23:00 belongs to the first day.
  return (
    <div ref={row} className="EventDatePicker">
      <DatePicker
        label={from}
        date={startDateTime}
        disabled={isLocked}
        onChange={setStart}
        footer={renderFooter}
      />
      {!isAllDay && <TimeField label={from} value={startDateTime} disabled={isLocked} onChange={setStart} />}
      <span className="EventDatePicker__dash">–</span>
      {!isAllDay && (
        <TimeField
          label={to}
          value={endDateTime}
          start={startDateTime}
          disabled={isLocked}
          onChange={(time) => onChange(setEventEndTime(value, time))}
        />
      )}
      {(isAllDay || hasTwoDays) && (
        <DatePicker
          label={to}
          date={endDateTime}
          disabled={isLocked}
          onChange={setEnd}
          footer={renderFooter}
        />
      )}
      <div
        className={classNames(
          'EventDatePicker__recurrence',
          hasTwoDays && 'EventDatePicker__recurrence--ownLine',
        )}
      >
        <RecurrencePicker
          value={recurrence}
          startDateTime={startDateTime}
          disabled={disabled}
          loading={recurrenceLoading}
          unreadable={recurrenceUnreadable}
          onChange={(rule) => onChange({ ...value, recurrence: rule })}
        />
      </div>
      {reminderMinutes.length > 0 && <EventReminders minutes={reminderMinutes} />}
      <BackdropCardModal
        isVisible={isOptionsOpen}
        fromRef={row}
        preventPointerDown
        onClose={() => setIsOptionsOpen(false)}
      >
        <EventDateOptions value={value} recurrenceUnreadable={recurrenceUnreadable} onChange={onChange} />
      </BackdropCardModal>
    </div>
  );
}

/**
 * Shows the end date even if the event lies within one day, where the row leaves it out, so this
 * is the place to stretch such an event over several days. Each edit goes straight to `onChange`;
 * there is nothing to confirm or to undo when the dialog closes.
 */
function EventDateOptions({
  value,
  recurrenceUnreadable,
  onChange,
}: Pick<EventDatePickerProps, 'value' | 'recurrenceUnreadable' | 'onChange'>) {
  const { formatMessage } = useI18n();
  // For the end, a new day and a new time take different paths below: the day is taken as picked,
  // while for a short event only the hour of a new time counts.
  const { startDateTime, endDateTime, isAllDay, recurrence } = value;
  return (
    <CardModalContent>
      <CardModalContentHeader>
        <FormattedMessage id="_.buttons.more-options" />
      </CardModalContentHeader>
      <div className="EventDatePicker__options">
        <div className="EventDatePicker__line">
          <DateTimePicker
            label={formatMessage('_.from')}
            value={startDateTime}
            hasTime={!isAllDay}
            onChange={(time) => onChange(setEventStart(value, time))}
          />
          <FormattedMessage id="_.to.lowerCase" />
          <DateTimePicker
            timeFirst
            label={formatMessage('_.to')}
            value={endDateTime}
            start={startDateTime}
            hasTime={!isAllDay}
            onChange={(day) => onChange(setEventEnd(value, day))}
            onTimeChange={(time) => onChange(setEventEndTime(value, time))}
          />
        </div>
        <label className="EventDatePicker__line">
          <FormattedMessage id="_.calendar.all-day" />
          <Switch
            size="small"
            label={formatMessage('_.calendar.all-day')}
            checked={isAllDay}
            onChange={(isOn) => onChange(setEventAllDay(value, isOn, Date.now()))}
          />
        </label>
        <div className="EventDatePicker__line">
          <RecurrencePicker
            value={recurrence}
            startDateTime={startDateTime}
            unreadable={recurrenceUnreadable}
            onChange={(rule) => onChange({ ...value, recurrence: rule })}
          />
        </div>
      </div>
    </CardModalContent>
  );
}

/** Lists the reminders of the event in a tooltip. */
function EventReminders({ minutes }: { minutes: readonly number[] }) {
  const { formatMessage } = useI18n();
  // Picks the largest unit that fits: 45 stays in minutes, 60 is the first count shown in hours
  // and 1440 the first in days, so 120 gives 2 hours and 2880 gives 2 days.
  const texts = minutes.map((count) => {
    const [unit, size] =
      count < MINUTES_PER_HOUR
        ? (['minutes', 1] as const)
        : count < MINUTES_PER_DAY
          ? (['hours', MINUTES_PER_HOUR] as const)
          : (['days', MINUTES_PER_DAY] as const);
    const whole = Math.floor(count / size);
    // `as const` keeps the type to the three possible ids instead of widening it to any string.
    const id = `_.calendar.reminders.${unit}Before` as const;
    // A single unit has a message of its own that needs no count: 60 uses the one for an hour,
    // 1440 the one for a day.
    return whole === 1 ? formatMessage(`${id}.singular`) : formatMessage(id, { count: whole });
  });
  // The icon's label repeats the texts, so that they can be read without opening the tooltip.
  return (
    <TooltipSmallInfo
      as="span"
      className="EventDatePicker__reminders"
      delay={150}
      text={texts.map((text) => <div key={text}>{text}</div>)}
    >
      <Bell className="u-small-icon" role="img" aria-label={texts.join(', ')} />
    </TooltipSmallInfo>
  );
}
