/*
 * Renders one label as a checkbox with an optional edit button. It holds no state: both buttons
 * pass the whole label to the parent's callbacks, and a missing callback disables the checkbox or
 * leaves out the edit button.
 */
import { Pencil, Square, SquareCheck, SquareMinus } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../../kit/buttons/BareButton';
import type { LabelModelView } from './LabelModelView';
import './TaskLabelsTooltipLabelsItem.css';

/**
 * The least a row needs, so that other kinds of tags fit too. Predefined ones never get an edit
 * button, even if `onEdit` is given.
 */
type ShownLabel = Pick<LabelModelView, 'name' | 'color' | 'isSelected'> & { isPredefined?: boolean };

export interface LabelActions<Label = LabelModelView> {
  /** Undefined if labels can't be selected. */
  onToggle: ((label: Label) => void) | undefined;
  /** Undefined if labels can't be edited. */
  onEdit: ((label: Label) => void) | undefined;
}

interface TaskLabelsTooltipLabelsItemProps<Label> extends LabelActions<Label> {
  label: Label;
  /**
   * Counts only together with `isSelected`; a deselected label is shown as unchecked whatever this
   * says.
   */
  isMixed: boolean;
}

/** A row of the label picker, and of a board's tag picker. */
export function TaskLabelsTooltipLabelsItem<Label extends ShownLabel>({
  label,
  isMixed,
  onToggle,
  onEdit,
}: TaskLabelsTooltipLabelsItemProps<Label>) {
  const { formatMessage } = useI18n();
  // Gives the three values of `aria-checked`: selected and mixed is "mixed", selected alone is
  // true, and not selected is false.
  const state = label.isSelected && (isMixed ? 'mixed' : true);
  // "mixed" has to be tested first, because as a non-empty string it would also pass the plain
  // truth test and get the full check mark.
  const Icon = state === 'mixed' ? SquareMinus : state ? SquareCheck : Square;
  return (
    <li className="TaskLabelsTooltipLabelsItem" style={{ '--label': label.color } as CSSProperties}>
      <BareButton
        role="checkbox"
        className="TaskLabelsTooltipLabelsItem__selection"
        aria-checked={state}
        disabled={!onToggle}
        onClick={() => onToggle?.(label)}
      >
        {onToggle && <Icon aria-hidden />}
        <span className="u-cut" dir="auto" data-private="lipsum">
          {label.name}
        </span>
      </BareButton>
      {onEdit && !label.isPredefined && (
        <BareButton
          className="TaskLabelsTooltipLabelsItem__edit"
          aria-label={formatMessage('_.buttons.edit-named', { name: label.name })}
          onClick={() => onEdit(label)}
        >
          <Pencil className="u-small-icon" aria-hidden />
        </BareButton>
      )}
    </li>
  );
}
