/*
 * Renders the reminder of a task as a text button that opens the editor, next to a switch for the
 * alarm. After layout the button is measured, and the tooltip with the full text is active while
 * the text is cut off. A parent can move the focus to the button through `ref`.
 */
import { type Ref, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../../kit/buttons/BareButton';
import { Switch } from '../../kit/toggles/Switch';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { isEllipsisActive } from '../../kit/utils/isEllipsisActive';
import type { InlineRemindersControls } from './InlineReminders';
import './InlineRemindersReminder.css';

interface InlineRemindersReminderProps
  extends Pick<
    InlineRemindersControls,
    'disabled' | 'reminderText' | 'canTaskReminderAlarm' | 'doesAlarm' | 'setDoesAlarm' | 'editReminder'
  > {
  ref?: Ref<{ focus(): void }> | undefined;
}

/** The reminder's text, which opens the editor, and the switch that turns its alarm on and off. */
export function InlineRemindersReminder({
  disabled,
  reminderText,
  canTaskReminderAlarm,
  doesAlarm,
  setDoesAlarm,
  editReminder,
  ref,
}: InlineRemindersReminderProps) {
  const { formatMessage } = useI18n();
  const button = useRef<HTMLButtonElement>(null);
  const [isTruncated, setIsTruncated] = useState(false);
  // There is no dependency list because a new text or width can change the result after any
  // render. Setting the same boolean again doesn't cause another update, so this settles instead
  // of looping.
  useLayoutEffect(() => setIsTruncated(isEllipsisActive(button.current)));
  // The button is looked up when `focus` is called, so the handle never needs to be rebuilt and
  // the empty list is enough.
  useImperativeHandle(ref, () => ({ focus: () => button.current?.focus() }), []);

  return (
    <span className="InlineRemindersReminder">
      <TooltipSmallInfo
        as="span"
        className="InlineRemindersReminder__label"
        text={reminderText}
        isActive={isTruncated}
      >
        <BareButton
          ref={button}
          className="InlineRemindersReminder__text u-cut"
          aria-haspopup="dialog"
          disabled={disabled}
          onClick={() => editReminder({ fromRef: button })}
          onClickOptions={{ stopPropagation: true }}
        >
          {reminderText}
        </BareButton>
      </TooltipSmallInfo>
      <Switch
        size="small"
        label={formatMessage('InlineRemindersPanel.remindMe')}
        checked={doesAlarm}
        disabled={disabled || !canTaskReminderAlarm}
        stopClickPropagation
        onChange={setDoesAlarm}
      />
    </span>
  );
}
