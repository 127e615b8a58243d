/*
 * Lets the user choose a reminder from presets or build one from an amount and a unit. The anchor,
 * which is the start or the due date, determines the constraint, and the constraint selects the
 * presets, the units and the default offset. Both ways end in `choose`, which builds a new
 * reminder and hands it to the caller. The custom form keeps its own text and unit, and is mounted
 * only while it is shown, so cancelling discards them.
 */
import { type FormEvent, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { toLatinDigits } from '../../../base/toLatinDigits';
import { useI18n } from '../../../i18n/useI18n';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import { getReminderValue } from '../../../model/cards/getReminderValue';
import { userReminderHelpers } from '../../../model/cards/userReminderHelpers';
import {
  type ReminderConstraint,
  USER_REMINDER_UNITS,
  USER_REMINDERS_BY_CONSTRAINT,
  type UserReminderUnit,
} from '../../../model/config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../../../model/records/CardReminder';
import { getReminderAnchor, type ReminderAnchor } from '../../data/reminders/cardReminders';
import { ButtonsBar } from '../../kit/buttons/ButtonsBar';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { TextField } from '../../kit/fields/TextField';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuList } from '../../kit/menus/dropdown/DropdownMenuList';
import './ReminderPickerMenu.css';

const ANCHORS = [
  ['startDate', '_.tasks.whenStarts'],
  ['dueDate', '_.tasks.whenDue'],
] as const;
/**
 * Units for a reminder that counts from a day without a time, where minutes and hours have no
 * meaning.
 */
const WHOLE_DAY_UNITS: readonly UserReminderUnit[] = ['days', 'weeks'];
/**
 * Starting values of the custom form if the reminder has no offset to edit. Negative amounts lie
 * before the date, and the form shows them without the sign: -10 minutes appears as 10.
 */
const DEFAULT_OFFSETS = {
  fullDay: { amount: -1, unit: 'days' },
  hasTime: { amount: -10, unit: 'minutes' },
} as const;
/**
 * Limits the typed amount to 9999.
 */
const MAX_AMOUNT_DIGITS = 4;

export interface ReminderPickerMenuProps {
  /** Null for a new reminder. */
  value: CardReminder | null;
  /**
   * Applies to the due date. Counting from the start date overrides it with "fullDay".
   */
  type: ReminderConstraint;
  /**
   * Includes the reminder being edited.
   */
  existingReminders: readonly CardReminder[];
  dueDate: CardDateValue | null;
  now: number;
  /** Lets the reminder count back from the start date. */
  showStartOrDueSwitch?: boolean | undefined;
  onChange: (reminder: CardReminder) => void;
}

/** The preset reminders, and a form for a custom one. */
export function ReminderPickerMenu({
  value,
  type,
  existingReminders,
  dueDate,
  now,
  showStartOrDueSwitch = false,
  onChange,
}: ReminderPickerMenuProps) {
  const { formatMessage } = useI18n();
  const [isCustom, setIsCustom] = useState(false);
  // Taken from the reminder on mount only. A new reminder counts from the due date until the user
  // switches.
  const [chosenAnchor, setAnchor] = useState<ReminderAnchor>(value ? getReminderAnchor(value) : 'dueDate');
  // A reminder that counts from a removed start date would never ring.
  const anchor = showStartOrDueSwitch ? chosenAnchor : 'dueDate';
  // The start date is treated as a whole day even if the due date has a time, so a card due at
  // 15:00 still gets only days and weeks for a custom reminder from its start.
  const constraint = anchor === 'startDate' ? 'fullDay' : type;
  // Creates a new ID even for an edit, so the caller must replace the old reminder by its previous
  // ID. A custom reminder of two days before the start gets the type "customRelativeFromStartDate"
  // and the value "2_days".
  const choose = (kind: 'preset' | 'customRelative', chosen: string) =>
    onChange({
      id: createGlobalModelId('uuid4'),
      type: anchor === 'startDate' ? `${kind}FromStartDate` : kind,
      value: chosen,
    });
  // Hides presets that another reminder already uses. The reminder's own preset must be let
  // through first, because it is in `existingReminders` too and would otherwise vanish from its
  // own menu.
  const presets = USER_REMINDERS_BY_CONSTRAINT[constraint].filter(
    (preset) => preset === value?.value || existingReminders.every((other) => other.value !== preset),
  );

  return (
    <div className="ReminderPickerMenu">
      {showStartOrDueSwitch && (
        <div className="ReminderPickerMenu__anchors">
          {ANCHORS.map(([name, text]) => (
            <button
              key={name}
              type="button"
              className={getButtonLook('soft')}
              aria-pressed={name === anchor}
              onClick={() => setAnchor(name)}
            >
              {formatMessage(text)}
            </button>
          ))}
        </div>
      )}
      {isCustom ? (
        <CustomReminderForm
          anchor={anchor}
          units={constraint === 'fullDay' ? WHOLE_DAY_UNITS : USER_REMINDER_UNITS}
          initialOffset={(value && getReminderValue(value, type)?.add) ?? DEFAULT_OFFSETS[constraint]}
          hasFullDayNote={type === 'fullDay'}
          onCancel={() => setIsCustom(false)}
          onSave={(offset) => choose('customRelative', offset)}
        />
      ) : (
        <DropdownMenuList takesFocus="always">
          {presets.map((preset) => (
            <DropdownMenuItem
              key={preset}
              isClickable
              selected={preset === value?.value}
              disabled={!!dueDate && userReminderHelpers.isPresetOverdue(preset, dueDate.date, now)}
              onClick={() => choose('preset', preset)}
            >
              {formatMessage(`_.reminders.card.${anchor}.${preset}`)}
            </DropdownMenuItem>
          ))}
          <DropdownMenuItem withArrow onClick={() => setIsCustom(true)}>
            {formatMessage('_.reminders.card.custom')}
          </DropdownMenuItem>
        </DropdownMenuList>
      )}
    </div>
  );
}

interface CustomReminderFormProps {
  anchor: ReminderAnchor;
  units: readonly UserReminderUnit[];
  /** The amount is zero or negative. */
  initialOffset: { readonly amount: number; readonly unit: UserReminderUnit };
  hasFullDayNote: boolean;
  onCancel: () => void;
  /** Receives the stored form of the offset, such as "2_hours". */
  onSave: (offset: string) => void;
}

function CustomReminderForm({
  anchor,
  units,
  initialOffset,
  hasFullDayNote,
  onCancel,
  onSave,
}: CustomReminderFormProps) {
  const { formatMessage } = useI18n();
  // The stored amount is negated for display, so -10 becomes "10". Zero is falsy and becomes "1",
  // since the form doesn't accept 0.
  const [text, setText] = useState(String(-initialOffset.amount || 1));
  const [chosenUnit, setUnit] = useState(initialOffset.unit);
  // Switching to the start date removes minutes and hours from the list.
  const unit = units.includes(chosenUnit) ? chosenUnit : 'days';
  const amount = Number(text);
  // The pattern is needed besides the number check, because Number would also accept "1.5" or
  // "1e3". The comparison then rejects "0", and an empty field fails the pattern.
  const isValid = /^\d+$/.test(text.trim()) && amount > 0;
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // React passes a submit event on to parent components, even out of a portal, so a form around
    // the picker would otherwise receive it as well.
    event.stopPropagation();
    // Built from the number and not from the text, so "007" with days is saved as "7_days".
    if (isValid) onSave(`${amount}_${unit}`);
  };

  return (
    <form className="ReminderPickerMenu__custom" onSubmit={submit}>
      <TextField
        autoFocus="select"
        inputMode="numeric"
        maxLength={MAX_AMOUNT_DIGITS}
        aria-label={formatMessage(`_.reminders.card.${anchor}.unit.${unit}`)}
        mode={isValid ? 'default' : 'error'}
        value={text}
        onChange={(typed) => setText(toLatinDigits(typed))}
      />
      <DropdownMenuList>
        {units.map((name) => (
          <DropdownMenuItem key={name} selected={name === unit} onClick={() => setUnit(name)}>
            {formatMessage(`_.reminders.card.${anchor}.unit.${name}`)}
          </DropdownMenuItem>
        ))}
      </DropdownMenuList>
      {hasFullDayNote && (
        <p className="ReminderPickerMenu__note">{formatMessage('_.reminders.card.fullDayNote')}</p>
      )}
      <ButtonsBar
        ids={['cancel', 'save']}
        submitId="save"
        disabledIds={isValid ? [] : ['save']}
        renderButton={(id) => formatMessage(id === 'save' ? '_.buttons.save' : '_.buttons.cancel')}
        onClick={(id) => id === 'cancel' && onCancel()}
      />
    </form>
  );
}
