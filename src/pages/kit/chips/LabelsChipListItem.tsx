import { X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import './LabelsChipListItem.css';

export interface ChipLabel {
  id: string;
  name: string;
  /** A hex colour in the form "#rrggbb". */
  color: string;
}

interface LabelsChipListItemProps {
  label: ChipLabel;
  disabled: boolean;
  /** Omit to hide the remove button. */
  onDelete?: ((id: string) => void) | undefined;
}

export function LabelsChipListItem({
  label: { id, name, color },
  disabled,
  onDelete,
}: LabelsChipListItemProps) {
  const { formatMessage } = useI18n();
  return (
    <li
      className={classNames('LabelsChipList__chip', disabled && 'LabelsChipList__chip--disabled')}
      style={{ '--label': color } as CSSProperties}
      title={name}
      data-private="lipsum"
    >
      <bdi className="u-cut">{name}</bdi>
      {onDelete && (
        <button
          type="button"
          className="LabelsChipList__delete"
          disabled={disabled}
          aria-label={formatMessage('_.buttons.remove-named', { name })}
          onClick={(event) => {
            event.stopPropagation();
            onDelete(id);
          }}
        >
          <X />
        </button>
      )}
    </li>
  );
}
