import { type KeyboardEvent, memo, type Ref, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { DynamicTextArea, type DynamicTextAreaHandle } from '../../kit/fields/DynamicTextArea';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { useTaskText } from './useTaskText';
import './TaskTitle.css';

interface TaskTitleProps {
  id: string;
  title: string;
  disabled: boolean;
  titleRef: Ref<DynamicTextAreaHandle>;
}

function leaveOnEnter(event: KeyboardEvent<HTMLTextAreaElement>): void {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
  event.preventDefault();
  // After a plain `blur()`, a dialog would focus its first control and Tab would restart from the top.
  event.currentTarget.closest<HTMLElement>('.TaskTitle')?.focus();
}

/** The task's editable title. It is also the accessible name of an enclosing dialog. */
export const TaskTitle = memo(function TaskTitle({ id, title, disabled, titleRef }: TaskTitleProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const text = useTaskText(id, 'title', title, () => analytics?.track('renamed_task', { extra_str1: id }));
  const isClicked = useRef(false);
  return (
    <div id={useBackdropModalHeaderId()} className="TaskTitle" tabIndex={-1}>
      <DynamicTextArea
        {...text}
        ref={titleRef}
        theme="MINIMAL"
        inputClassName="TaskTitle__input"
        dir="auto"
        aria-label={formatMessage('_.tableView.columns.title')}
        maxLength={TASK_TITLE_MAX_LENGTH}
        disabled={disabled}
        onKeyDown={leaveOnEnter}
        onClick={() => {
          if (!isClicked.current) analytics?.track('tapped_edit_title', { extra_str1: id });
          isClicked.current = true;
        }}
        onBlur={() => {
          isClicked.current = false;
          text.onBlur();
        }}
      />
    </div>
  );
});
