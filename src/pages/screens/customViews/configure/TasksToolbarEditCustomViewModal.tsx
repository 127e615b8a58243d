/*
 * Opens the configuration dialog with the view's current space and metadata, and adds a save
 * button as its footer. Saving merges the dialog's result into the stored metadata, sends that as
 * an update of the `metadata` key, and closes the dialog.
 */
import { omit } from 'es-toolkit';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncUpdateCustomViews } from '../../../data/customViews/useSyncUpdateCustomViews';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { ConfigureCustomViewModal } from './ConfigureCustomViewModal';

interface TasksToolbarEditCustomViewModalProps {
  customView: CustomViewRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** What the dialog edits. The rest of the view's definition, such as its filters, is kept. */
const EDITED_FIELDS = ['type', 'boardsIds', 'sectionsIds', 'duration', 'taskGrouping', 'timeTracker'];

/** Changes what a custom view shows. It keeps its name and its workspace. */
export function TasksToolbarEditCustomViewModal({
  customView,
  isVisible,
  onClose,
}: TasksToolbarEditCustomViewModalProps) {
  const { updateCustomViews } = useSyncUpdateCustomViews();
  return (
    <ConfigureCustomViewModal
      isVisible={isVisible}
      initialSpaceId={customView.spaceId}
      initialMetadata={getCustomViewMetadata(customView)}
      onClose={onClose}
      renderFooter={(params) => (
        <ConfirmDialogButton
          theme="primary"
          size="medium"
          disabled={!params}
          onClick={() => {
            // The button is disabled without params too; this check also narrows the type for the
            // lines below.
            if (!params) return;
            // The edited fields are removed before the new ones are spread in. A plain merge would
            // keep leftovers: if the new metadata has no `duration`, the old one would survive.
            const value = { ...omit(customView.metadata ?? {}, EDITED_FIELDS), ...params.metadata };
            updateCustomViews([{ id: customView.id, key: 'metadata', value }]);
            // Runs right after the update is issued, without awaiting it.
            onClose();
          }}
        >
          <FormattedMessage id="_.buttons.save" />
        </ConfirmDialogButton>
      )}
    />
  );
}
