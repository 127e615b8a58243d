/*
 * Renders the editor for a card's start date, due date, time, reminders and repeat rule. The
 * values live with the owner: they come in as props and are gathered into one `dates` object, and
 * an edit, made by a helper from cardDatesChanges or a plain spread, sends a complete new object
 * to onChange. Local state holds only which of the two dates the calendar edits and whether the
 * picker is closing. The time and reminder rows work on the same object, so an edit in one row
 * carries the other values along unless a helper adjusts them.
 */
import { Clock } from 'lucide-react';
import { memo, type Ref, useImperativeHandle, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import { CARD_REMINDER_MAX_COUNT } from '../../../model/config/limits';
import type { CardRecurrence } from '../../../model/records/CardRecurrence';
import type { CardReminder } from '../../../model/records/CardReminder';
import type { CardDates } from '../../data/cards/useSyncUpdateCardDates';
import { getReminderConstraint, getVisibleReminders } from '../../data/reminders/cardReminders';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES } from '../../kit/overlays/OutsideEvents';
import { DateTimePicker2 } from '../../kit/pickers/date/DateTimePicker2';
import type { RangeTimestamps } from '../../kit/pickers/date/dayRange';
import { BareTimePicker } from '../../kit/pickers/time/BareTimePicker';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import { CardDueDateButton, CardDueDateRow } from './CardDueDateRow';
import {
  addReminder,
  NO_CARD_DATES,
  removeDueTime,
  replaceReminder,
  setDueDay,
  setDueTime,
  setStartDay,
} from './cardDatesChanges';
import { getCardReminderText } from './getCardReminderText';
import { ReminderPicker } from './ReminderPicker';
import { CardRecurrenceInline } from './recurrence/CardRecurrenceInline';
import './CardDueDate.css';

/**
 * Leaves out the year, such as "Tue, Mar 4" in English. The start and due fields use it, and so
 * does the day shown in front of the time.
 */
const DAY_FORMAT = 'ddd, MMM D';
/** 09:00 in the list of times. */
const INITIAL_TIME_PICKER_INDEX = 36;

/**
 * The dialog and the popover hold this handle in a ref and use it in their close handlers, ahead
 * of the owner's onClose.
 */
export interface CardDueDateHandle {
  /** Closes the list of times and disables its field. Call this before hiding the picker. */
  destroy(): void;
}

/**
 * The picker is controlled. An edit shows up only when the owner passes the values from `onChange`
 * back in as props.
 */
export interface CardDueDateProps {
  startDate: CardDateValue | null;
  dueDate: CardDateValue | null;
  /**
   * Reference time for the reminders. The calendar and the list of times also start from it when
   * there is no due date.
   */
  now: number;
  /**
   * Undefined counts as null. A rule hides the time row, and together with a due date it also
   * makes the calendar read-only and disables the start date button.
   */
  recurrence?: CardRecurrence | null | undefined;
  /** If undefined, the reminders section is hidden. */
  userReminders?: readonly CardReminder[] | null | undefined;
  /** Lets the user pick a start date. */
  showDuration?: boolean | undefined;
  /** Opens with the calendar picking the start date. */
  shouldSelectStartDate?: boolean | undefined;
  /** Shows "Clear all" even without a date, for several cards whose dates differ. */
  hasValue?: boolean | undefined;
  /** The repeat rule is offered unless this is false, or the card's board or section is unknown. */
  allowRecurrenceConfig?: boolean | undefined;
  /**
   * The repeat row needs both this and `defaultSectionId`. Null, undefined or an empty string in
   * either one hides it.
   */
  boardId?: string | null | undefined;
  defaultSectionId?: string | null | undefined;
  /** Receives all four values on every change. The picker writes nothing itself. */
  onChange: (dates: CardDates) => void;
  ref?: Ref<CardDueDateHandle> | undefined;
}

/** Edits a card's start and due dates, reminders and repeat rule. It is the content of a popover or dialog. */
export const CardDueDate = memo(function CardDueDate({
  startDate,
  dueDate: cardDueDate,
  now,
  recurrence = null,
  userReminders,
  showDuration = false,
  shouldSelectStartDate = false,
  hasValue = false,
  allowRecurrenceConfig = true,
  boardId,
  defaultSectionId,
  onChange,
  ref,
}: CardDueDateProps) {
  const { formatDateAs, formatMessage } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // The prop is read only on mount. A later change doesn't switch the field, although it still
  // decides whether today stands in for a missing due date.
  const [isSelectingStart, setIsSelectingStart] = useState(shouldSelectStartDate);
  // Goes to true and never back, so after `destroy` the time field stays disabled until the picker
  // is mounted anew.
  const [isClosing, setIsClosing] = useState(false);
  // The handle can be created once, because React keeps a state setter the same between renders.
  useImperativeHandle(ref, () => ({ destroy: () => setIsClosing(true) }), []);

  // A start date needs a due date, so today stands in for a missing one.
  const dueDate = cardDueDate ?? (shouldSelectStartDate ? { date: now, hasTime: false } : null);
  // Happens when the due date is cleared while the start date is being picked. The start button is
  // disabled then, so the calendar has to return to the due date. React renders again right after
  // a state change made during render, and the check of `isSelectingStart` keeps that from
  // looping.
  if (isSelectingStart && !dueDate) setIsSelectingStart(false);
  // A card that was stored by an older version may have a rule without a date, and needs one first.
  const isLocked = recurrence !== null && cardDueDate !== null;
  const dates: CardDates = { startDate, dueDate, recurrence, userReminders: userReminders ?? [] };
  // Also serves the remove button of the due date: the start date, the rule and the reminders go
  // with it.
  const clearAll = () => onChange(NO_CARD_DATES);

  const due = dueDate?.date ?? null;
  // While the start date is being picked, the due date is one end and the other end is open.
  // Without a start date the range is null, and the calendar then gets no range and works on the
  // due day alone.
  const range: RangeTimestamps | null = isSelectingStart ? [due, null] : startDate && [startDate.date, due];
  // The second end is taken as the picked day if there is one, otherwise the first. With a due
  // date on the 10th and the start being picked, [10, 7] gives a start on the 7th and keeps the
  // 10th, while [10, 14] moves both dates to the 14th.
  const pickInRange = ([first, second]: RangeTimestamps) => {
    const day = second ?? first;
    if (day === null) return;
    onChange(isSelectingStart && due !== null ? setStartDay(dates, day, due) : setDueDay(dates, day));
    // One pick settles the start date, so the next one sets the due date.
    setIsSelectingStart(false);
  };
  const startLabel = formatMessage('_.tasks.startDate');
  const dueLabel = formatMessage('_.tasks.dueDate');
  const startText = startDate && formatDateAs(startDate.date, DAY_FORMAT);
  const dueText = dueDate && formatDateAs(dueDate.date, DAY_FORMAT);

  return (
    <div className="CardDueDate">
      <div className="CardDueDate__range">
        {(showDuration || startDate) && (
          <CardDueDateRow
            label={startLabel}
            theme={isSelectingStart ? 'activeField' : 'field'}
            onRemove={startDate ? () => onChange({ ...dates, startDate: null }) : undefined}
          >
            <CardDueDateButton
              aria-label={startText ? `${startLabel}: ${startText}` : undefined}
              aria-pressed={isSelectingStart}
              disabled={!dueDate || !showDuration || isLocked}
              onClick={() => setIsSelectingStart(!isSelectingStart)}
            >
              {startText ?? startLabel}
            </CardDueDateButton>
          </CardDueDateRow>
        )}
        <CardDueDateRow
          label={dueLabel}
          theme={isSelectingStart ? 'field' : 'activeField'}
          onRemove={dueDate ? clearAll : undefined}
        >
          <CardDueDateButton
            data-autofocus
            aria-label={dueText ? `${dueLabel}: ${dueText}` : undefined}
            aria-pressed={!isSelectingStart}
            onClick={() => setIsSelectingStart(false)}
          >
            {dueText ?? dueLabel}
          </CardDueDateButton>
        </CardDueDateRow>
      </div>
      <DateTimePicker2
        theme="filter"
        now={now}
        timestamp={due ?? now}
        isEmpty={due === null}
        isoWeekStartDay={isoWeekStartDay}
        readonly={isLocked}
        rangeTimestamps={showDuration && range ? range : undefined}
        onRangeTimestampsChange={pickInRange}
        onChange={(day) => onChange(setDueDay(dates, day))}
      />
      {isLocked && <p className="CardDueDate__note">{formatMessage('CardDueDate.locked')}</p>}
      <div className="CardDueDate__rows">
        {!recurrence && (
          <TimeRow
            dates={dates}
            now={now}
            dayText={startDate && dueText}
            disabled={isClosing}
            onChange={onChange}
          />
        )}
        {userReminders !== undefined && <ReminderRows dates={dates} now={now} onChange={onChange} />}
        {allowRecurrenceConfig && boardId && defaultSectionId && (
          <CardDueDateRow
            label={formatMessage('_.reminders.recurring')}
            onRemove={recurrence ? () => onChange({ ...dates, recurrence: null }) : undefined}
          >
            <CardRecurrenceInline
              dueDate={cardDueDate}
              recurrence={recurrence}
              boardId={boardId}
              defaultSectionId={defaultSectionId}
              onChange={(result) => onChange({ ...dates, ...result })}
            />
          </CardDueDateRow>
        )}
      </div>
      {(dueDate || startDate || hasValue) && (
        <div className="CardDueDate__footer">
          <button type="button" className={getButtonLook('plain')} onClick={clearAll}>
            {formatMessage('CardDueDate.clearAll')}
          </button>
        </div>
      )}
    </div>
  );
});

/**
 * The rows get the full set of dates, because `onChange` must hand back all four values even if
 * only one of them changes.
 */
interface RowProps {
  dates: CardDates;
  now: number;
  onChange: (dates: CardDates) => void;
}

interface TimeRowProps extends RowProps {
  /** Says which day the time belongs to, for a card that has two dates. */
  dayText: string | null;
  /**
   * True once the picker is closing. The flip also changes the key of the time picker.
   */
  disabled: boolean;
}

/**
 * Works without a due date as well: the list then starts from `now`, and the chosen timestamp
 * becomes the whole due date.
 */
function TimeRow({ dates, now, dayText, disabled, onChange }: TimeRowProps) {
  const { formatMessage } = useI18n();
  const label = formatMessage('_.tasks.dueTime');
  const hasTime = dates.dueDate?.hasTime ?? false;
  // False once a time is set, so the button falls through to the time itself. Without a time it
  // shows the placeholder, except during typing, when the typed time must stay visible.
  const placeholder = !hasTime && formatMessage('CardDueDate.time-picker');
  return (
    <CardDueDateRow label={label} onRemove={hasTime ? () => onChange(removeDueTime(dates)) : undefined}>
      <BareTimePicker
        // Remounting closes the list.
        key={String(disabled)}
        className={`${CARD_CLICK_IGNORE_CLASSNAME} ${OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES}`}
        timestamp={dates.dueDate?.date ?? now}
        isInitialValue={!hasTime}
        initialItemScrollIndex={INITIAL_TIME_PICKER_INDEX}
        disabled={disabled}
        onChange={({ timestamp }) => onChange(setDueTime(dates, timestamp))}
        renderPicker={(time, ref, _onTextChange, _onFocus, onBlur, isTyping) => (
          <CardDueDateButton
            ref={ref}
            icon={<Clock aria-hidden />}
            aria-label={label}
            disabled={disabled}
            onBlur={onBlur}
          >
            {hasTime && dayText && `${dayText} – `}
            {hasTime && dayText ? <b>{time}</b> : (!isTyping && placeholder) || time}
          </CardDueDateButton>
        )}
      />
    </CardDueDateRow>
  );
}

/**
 * Shows a row for each visible reminder and, below the limit, an empty one that adds another. Two
 * reminders under a higher limit give three rows.
 */
function ReminderRows({ dates, now, onChange }: RowProps) {
  const i18n = useI18n();
  // Used for display and counting only. Edits look up the reminder by ID in `dates.userReminders`,
  // so a stored reminder that isn't listed here is kept.
  const visible = getVisibleReminders({ ...dates, now });
  const rows = visible.length < CARD_REMINDER_MAX_COUNT ? [...visible, null] : visible;
  return rows.map((reminder, index) => (
    <CardDueDateRow
      // biome-ignore lint/suspicious/noArrayIndexKey: a changed reminder gets a new ID, but its row must keep the focus.
      key={index}
      label={reminder ? getCardReminderText(reminder, i18n) : ''}
      onRemove={reminder ? () => onChange(replaceReminder(dates, reminder.id, null)) : undefined}
    >
      <ReminderPicker
        value={reminder}
        type={getReminderConstraint(dates.dueDate)}
        existingReminders={visible}
        dueDate={dates.dueDate}
        now={now}
        showStartOrDueSwitch={dates.startDate !== null}
        onChange={(chosen) =>
          onChange(reminder ? replaceReminder(dates, reminder.id, chosen) : addReminder(dates, chosen, now))
        }
      />
    </CardDueDateRow>
  ));
}
