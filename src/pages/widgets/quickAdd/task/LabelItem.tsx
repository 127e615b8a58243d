/*
 * Renders a toolbar button with the colours and names of the chosen labels, and the dialog for
 * changing them. A click runs `onClick` if the parent gives one and opens the dialog otherwise.
 * The selection belongs to the parent: each change passes the complete new list of IDs to
 * `onChange`, and the dialog stays open until it is closed.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { TaskLabelsTooltip } from '../../labels/TaskLabelsTooltip';
import { type PickerToolProps, SmartTypeTool } from '../SmartTypeTool';
import { TagSwatches } from '../TagSwatches';
import { useToolDialog } from '../useToolDialog';

interface LabelItemProps extends PickerToolProps {
  labelIds: readonly string[];
  onChange: (labelIds: readonly string[]) => void;
}

/** Shows and changes the labels of the next task. */
export function LabelItem({ labelIds, isExpanded, onChange, onClick, onReturnFocus }: LabelItemProps) {
  const { formatMessage } = useI18n();
  const labels = useSyncLabels();
  const { open, dialog } = useToolDialog(onReturnFocus);
  // Follows the order of `labelIds` and skips an ID that has no label in the store, so a missing
  // label leaves no gap in the text.
  const chosen = labelIds.flatMap((labelId) => labels.find(({ id }) => id === labelId) ?? []);

  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={<TagSwatches tags={chosen} />}
        label={formatMessage('LabelItem.title')}
        value={chosen.map(({ name }) => name).join(', ')}
        aria-expanded={isExpanded || dialog.isVisible}
        onClick={onClick ?? open}
      />
      <BackdropModal {...dialog}>
        <TaskLabelsTooltip
          isEditable={false}
          taskLabelsIds={labelIds}
          updateTaskLabels={({ taskLabels }) => onChange([...taskLabels])}
          closeEditLabelsModal={dialog.onClose}
        />
      </BackdropModal>
    </>
  );
}
