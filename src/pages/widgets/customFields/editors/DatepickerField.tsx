/*
 * Edits a calendar day that is kept as text. The stored string becomes a timestamp, which gives
 * both the text of the closed field and the day marked in the picker. A picked day goes back as
 * "yyyy-MM-dd", built from its local year, month and day, so that the zone can't shift it. Each
 * change is passed on first and then closes the popover.
 */
import { lightFormat } from 'date-fns';
import { useRef } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { formatShortDate } from '../../../../i18n/formatting/formatShortDate';
import { useI18n } from '../../../../i18n/useI18n';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useAutoFocus } from '../../../kit/fields/useAutoFocus';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { DateTimePicker2 } from '../../../kit/pickers/date/DateTimePicker2';
import type { FieldEditorProps } from './FieldEditorProps';
import { PopoverField } from './PopoverField';
import './DatepickerField.css';

/** Picks a local day. The value may also be an instant, of which only the local day is shown. */
export function DatepickerField({ value, onChange, ...frame }: FieldEditorProps<string>) {
  const i18n = useI18n();
  // NaN stands for "no day". The check below therefore treats a missing value and a date that came
  // out as NaN alike: the text is empty and the picker gets no timestamp.
  const timestamp = value ? cardDueDateFromString(value).date : Number.NaN;
  const hasDay = !Number.isNaN(timestamp);
  const text = hasDay ? formatShortDate(timestamp, i18n) : '';
  return (
    <PopoverField {...frame} type={CustomFieldType.Date} text={text}>
      {(close) => (
        <DatepickerPopover
          timestamp={hasDay ? timestamp : undefined}
          onChange={(day) => {
            onChange(day);
            close();
          }}
        />
      )}
    </PopoverField>
  );
}

interface DatepickerPopoverProps {
  timestamp: number | undefined;
  /**
   * The button that clears the field uses this callback too, so it closes the popover just as a
   * pick does.
   */
  onChange: (day: string) => void;
}

function DatepickerPopover({ timestamp, onChange }: DatepickerPopoverProps) {
  const { formatMessage } = useI18n();
  const selectedDay = useRef<HTMLElement>(null);
  useAutoFocus(selectedDay, true);
  return (
    <div
      ref={(element) => {
        // React attaches refs before it runs this component's effects, so the pressed day can be
        // known by the time focus is set. Without a pressed day the ref is null.
        selectedDay.current = element?.querySelector<HTMLElement>('[aria-pressed="true"]') ?? null;
      }}
      className="DatepickerField"
    >
      <DateTimePicker2
        now={useNow2()}
        timestamp={timestamp}
        isEmpty={timestamp === undefined}
        isoWeekStartDay={useUserSettingsIsoWeekStartDay()}
        onChange={(day) => onChange(lightFormat(day, 'yyyy-MM-dd'))}
      />
      <ConfirmDialogButton fullWidth disabled={timestamp === undefined} onClick={() => onChange('')}>
        {formatMessage('_.buttons.clear')}
      </ConfirmDialogButton>
    </div>
  );
}
