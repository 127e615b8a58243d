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

/** A reminder's text, which opens the editor, and the switch that lets it ring. */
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
  const [isCut, setIsCut] = useState(false);
  useLayoutEffect(() => setIsCut(isEllipsisActive(button.current)));
  useImperativeHandle(ref, () => ({ focus: () => button.current?.focus() }), []);

  return (
    <span className="InlineRemindersReminder">
      <TooltipSmallInfo
        as="span"
        className="InlineRemindersReminder__label"
        text={reminderText}
        isActive={isCut}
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
