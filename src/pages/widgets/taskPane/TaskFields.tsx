import { Hash, List } from 'lucide-react';
import { type ReactNode, type Ref, useMemo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncLabelsIds } from '../../data/labels/useSyncLabelsIds';
import { CardButton } from '../../kit/buttons/tools/CardButton';
import { LabelsChipList } from '../../kit/chips/LabelsChipList';
import './TaskFields.css';

interface TaskFieldsProps {
  reminderButton: ReactNode;
  listName: string | undefined;
  listButtonRef: Ref<HTMLButtonElement>;
  onListClick: () => void;
  labelIds: readonly string[];
  /** Receives the button that opens the label picker: the one after the chips, if there are any. */
  labelsButtonRef: Ref<HTMLButtonElement>;
  onLabelsClick: () => void;
  /** When omitted, the chips have no button for removing the label. */
  onDeleteLabelClick?: ((labelId: string) => void) | undefined;
  disabled: boolean;
}

/** The row of buttons for a task's reminder, list and labels, and the chips of its labels. */
export function TaskFields({
  reminderButton,
  listName,
  listButtonRef,
  onListClick,
  labelIds,
  labelsButtonRef,
  onLabelsClick,
  onDeleteLabelClick,
  disabled,
}: TaskFieldsProps) {
  const { formatMessage } = useI18n();
  const labels = useSyncLabelsIds(labelIds);
  const chips = useMemo(
    () => labels.map(({ id, name, color }) => ({ id, name: `#${name}`, color: color ?? '' })),
    [labels],
  );
  return (
    <>
      <div className="TaskFields">
        {reminderButton}
        <CardButton ref={listButtonRef} disabled={disabled} icon={<List aria-hidden />} onClick={onListClick}>
          <span className="u-cut" dir="auto" data-private="lipsum">
            {listName}
          </span>
        </CardButton>
        {chips.length === 0 && (
          <CardButton
            ref={labelsButtonRef}
            disabled={disabled}
            icon={<Hash aria-hidden />}
            onClick={onLabelsClick}
          >
            {formatMessage('_.tags.title')}
          </CardButton>
        )}
      </div>
      {chips.length > 0 && (
        <LabelsChipList
          theme="new"
          labels={chips}
          disabled={disabled}
          addLabelRef={labelsButtonRef}
          onDeleteLabelClick={onDeleteLabelClick}
          onAddLabelClick={onLabelsClick}
        />
      )}
    </>
  );
}
