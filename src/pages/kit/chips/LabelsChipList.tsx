import { Plus } from 'lucide-react';
import { memo, type Ref } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import { type ChipLabel, LabelsChipListItem } from './LabelsChipListItem';
import './LabelsChipList.css';

export interface LabelsChipListProps {
  labels: readonly ChipLabel[];
  /** With "new", a click anywhere on the list, except on a remove button, opens the label picker. */
  theme?: 'default' | 'new' | undefined;
  disabled?: boolean | undefined;
  /** Omit to hide the remove buttons. */
  onDeleteLabelClick?: ((id: string) => void) | undefined;
  onAddLabelClick?: (() => void) | undefined;
  addLabelRef?: Ref<HTMLButtonElement> | undefined;
}

export const LabelsChipList = memo(function LabelsChipList({
  labels,
  theme = 'default',
  disabled = false,
  onDeleteLabelClick,
  onAddLabelClick,
  addLabelRef,
}: LabelsChipListProps) {
  const { formatMessage } = useI18n();
  const isNew = theme === 'new';
  const addText = formatMessage('LabelsChipList.buttons.addTag');
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: keyboard users have the add button at the end
    <ul
      className={classNames('LabelsChipList', isNew && 'LabelsChipList__themeNew')}
      onClick={isNew && !disabled ? onAddLabelClick : undefined}
    >
      {labels.map((label) => (
        <LabelsChipListItem key={label.id} label={label} disabled={disabled} onDelete={onDeleteLabelClick} />
      ))}
      <li>
        <button
          ref={addLabelRef}
          type="button"
          className="LabelsChipList__add"
          disabled={disabled}
          aria-label={addText}
          onClick={isNew ? undefined : onAddLabelClick}
        >
          <Plus className="u-small-icon" />
          {!isNew && addText}
        </button>
      </li>
    </ul>
  );
});
