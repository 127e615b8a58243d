/*
 * Renders a controlled form that keeps no values of its own: each keystroke or colour click passes
 * a complete new label to `onChange`, and Enter in the name field calls `onSubmit`. Checking the
 * name is left to the caller.
 */
import { type KeyboardEvent, useId } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { LABEL_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { DynamicTextArea } from '../../kit/fields/DynamicTextArea';
import type { LabelModelView } from './LabelModelView';
import { TaskLabelsTooltipGrid } from './TaskLabelsTooltipGrid';
import './TaskLabelsTooltipEditBody.css';

/**
 * `Label` is generic so that the caller gets its own type back. Only the name or colour is
 * replaced, and other fields such as an ID are carried along by the spread.
 */
interface TaskLabelsTooltipEditBodyProps<Label> {
  label: Label;
  maxLength?: number | undefined;
  onChange: (label: Label) => void;
  onSubmit: () => void;
}

/** The form for the name and colour of a label or of a board's tag. */
export function TaskLabelsTooltipEditBody<Label extends Pick<LabelModelView, 'name' | 'color'>>({
  label,
  maxLength = LABEL_NAME_MAX_LENGTH,
  onChange,
  onSubmit,
}: TaskLabelsTooltipEditBodyProps<Label>) {
  const { formatMessage } = useI18n();
  const nameId = useId();
  const submitOnEnter = (event: KeyboardEvent) => {
    // While an input method is composing text, Enter accepts the suggested characters and must not
    // submit a half-written name.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    // Without this, Enter would also put a line break into the text area.
    event.preventDefault();
    // Keeps handlers further up from acting on the same Enter.
    event.stopPropagation();
    onSubmit();
  };
  return (
    <div className="TaskLabelsTooltipEditBody">
      <label className="TaskLabelsTooltipEditBody__label" htmlFor={nameId}>
        {formatMessage('TaskLabelsTooltipEditBody.labelName.title')}
      </label>
      <DynamicTextArea
        autoFocus
        isSingleLine
        theme="LABELS_MODAL_EDIT_NAME"
        dir="auto"
        textAreaId={nameId}
        maxLength={maxLength}
        placeholder={formatMessage('TaskLabelsTooltipEditBody.labelName.placeholder')}
        value={label.name}
        onChange={(name) => onChange({ ...label, name })}
        onKeyDown={submitOnEnter}
      />
      <fieldset className="TaskLabelsTooltipEditBody__colors">
        <legend className="TaskLabelsTooltipEditBody__label">
          {formatMessage('TaskLabelsTooltipEditBody.labelColor.title')}
        </legend>
        <TaskLabelsTooltipGrid color={label.color} onChange={(color) => onChange({ ...label, color })} />
      </fieldset>
    </div>
  );
}
