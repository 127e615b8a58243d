/*
 * Renders a switch for "never ends" and, when it is off, one radio row for an end date and one for
 * a number of occurrences. The end comes from the parent, and the controls answer with partial
 * changes instead of a complete end. Only the open state of the calendar is kept here. The
 * calendar is anchored to the date button and reports the picked day together with the date type.
 */
import { range } from 'es-toolkit';
import { useId, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { RecurrenceEnd } from '../../../data/reminders/cardRecurrence';
import { ReminderUtils2 } from '../../../data/reminders/ReminderUtils2';
import type { TerminationChange } from '../../../data/reminders/recurrenceReducer';
import { Select } from '../../../kit/selects/Select';
import { SelectButton } from '../../../kit/selects/SelectButton';
import { RadioButton } from '../../../kit/toggles/RadioButton';
import { Switch } from '../../../kit/toggles/Switch';
import { DayPickerPopover } from '../../dayPicker/DayPickerPopover';
import { RecurrenceRow } from './RecurrenceRow';
import { NO_VALUE, REPEAT_TEXTS, type RecurrenceSubject } from './recurrenceTexts';

const TITLE = `${REPEAT_TEXTS}.title.alertRepeatEndType`;
const COUNT = `${REPEAT_TEXTS}.alertRepeatEndsAfterOccurrences`;

interface EditTerminationProps {
  subject: RecurrenceSubject;
  end: RecurrenceEnd;
  onChange: (change: TerminationChange) => void;
}

/** Chooses when a series ends: never, on a day, or after a number of cards or events. */
export function EditTermination({ subject, end, onChange }: EditTerminationProps) {
  const { terminationType, terminationDate, occurrences } = end;
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // Prefix for the ids of the switch and the radios, and the shared name of the radio group, so
  // several instances on a page don't mix.
  const id = useId();
  const dayButton = useRef<HTMLButtonElement>(null);
  const [isCalendarOpen, setIsCalendarOpen] = useState(false);
  const isCard = subject === 'card';
  const never = formatMessage(isCard ? `${TITLE}.REPEAT_END_NEVER` : '_.calendar.recurrence.never-ends');
  const endsOn = formatMessage(`${TITLE}.REPEAT_END_ON_DATE`);
  const endsAfter = formatMessage(`${TITLE}.REPEAT_END_OCCURRENCES`);
  // The radio's own label can differ from the visible row label: a card uses a longer wording that
  // names the repeating task, while an event uses the row label itself. Selecting a radio changes
  // the type alone and sends neither a day nor a count.
  const getRowProps = (type: 'date' | 'occurrences', radioTitle: string) => ({
    htmlFor: id + type,
    radio: (
      <RadioButton
        id={id + type}
        name={id}
        aria-label={radioTitle}
        value={type}
        selectedValue={terminationType}
        onChange={() => onChange({ terminationType: type })}
      />
    ),
  });

  // A null type means the series has no end. Turning the switch on sends null, and turning it off
  // sends "date", so the date row is the first one active. Both rows stay out of the page while
  // the type is null. Otherwise the control of the row that is not chosen is disabled but still
  // shows its value, or the placeholder when no day is set. The count options include the maximum,
  // since range stops before its end and is given one more; a count of 1 takes the singular text
  // and the others the plural one.
  return (
    <>
      <RecurrenceRow label={never} htmlFor={`${id}never`}>
        <Switch
          id={`${id}never`}
          size="small"
          label={never}
          checked={terminationType === null}
          onChange={(isOn) => onChange({ terminationType: isOn ? null : 'date' })}
        />
      </RecurrenceRow>
      {terminationType !== null && (
        <>
          <RecurrenceRow
            label={endsOn}
            {...getRowProps(
              'date',
              isCard ? formatMessage(`${REPEAT_TEXTS}.alertRepeatEndsOn.radioTitle`) : endsOn,
            )}
          >
            <SelectButton
              ref={dayButton}
              value={terminationDate ? formatDateAs(terminationDate, momentParams.date) : NO_VALUE}
              active={isCalendarOpen}
              aria-expanded={isCalendarOpen}
              disabled={terminationType !== 'date'}
              onClick={() => setIsCalendarOpen(!isCalendarOpen)}
            />
          </RecurrenceRow>
          <RecurrenceRow
            label={endsAfter}
            {...getRowProps('occurrences', isCard ? formatMessage(`${COUNT}.radioTitle`) : endsAfter)}
          >
            <Select
              aria-label={endsAfter}
              options={range(ReminderUtils2.MIN_OCCURRENCE, ReminderUtils2.MAX_OCCURRENCE + 1).map(
                (value) => ({
                  value,
                  label: formatMessage(`${COUNT}${value === 1 ? '' : '.plural'}`, {
                    occurrencesCount: value,
                  }),
                }),
              )}
              value={occurrences}
              disabled={terminationType !== 'occurrences'}
              onChange={(count) => onChange({ occurrences: Number(count) })}
            />
          </RecurrenceRow>
        </>
      )}
      <DayPickerPopover
        from={dayButton}
        isVisible={isCalendarOpen}
        position="top-end"
        label={endsOn}
        blockPastDays
        day={terminationDate ?? undefined}
        onChange={(date) => onChange({ terminationType: 'date', date })}
        onClose={() => setIsCalendarOpen(false)}
      />
    </>
  );
}
