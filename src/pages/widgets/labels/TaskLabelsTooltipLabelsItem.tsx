import { Pencil, Square, SquareCheck, SquareMinus } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../../kit/buttons/BareButton';
import type { LabelModelView } from './LabelModelView';
import './TaskLabelsTooltipLabelsItem.css';

export interface LabelActions {
  /** Undefined if labels can't be selected. */
  onToggle: ((label: LabelModelView) => void) | undefined;
  /** Undefined if labels can't be edited. */
  onEdit: ((label: LabelModelView) => void) | undefined;
}

interface TaskLabelsTooltipLabelsItemProps extends LabelActions {
  label: LabelModelView;
  isMixed: boolean;
}

export function TaskLabelsTooltipLabelsItem({
  label,
  isMixed,
  onToggle,
  onEdit,
}: TaskLabelsTooltipLabelsItemProps) {
  const { formatMessage } = useI18n();
  const state = label.isSelected && (isMixed ? 'mixed' : true);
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
          aria-label={`${formatMessage('_.buttons.edit')} ${label.name}`}
          onClick={() => onEdit(label)}
        >
          <Pencil className="u-small-icon" aria-hidden />
        </BareButton>
      )}
    </li>
  );
}
