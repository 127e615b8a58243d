/*
 * Shows an entry's external card in a dialog that is visible only while the entry has objectInfo.
 * The connector turns the entry into the props of the pane, and it is keyed by the entry's id, so
 * switching to another entry mounts it afresh instead of carrying state over.
 */
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { useSyncProviderExtended } from '../../../data/myDay/useSyncProviderExtended';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { CardEditPane } from '../../../widgets/cardPane/CardEditPane';
import { CardEditPaneExternalCardRecordConnector } from '../../../widgets/cardPane/readOnly/CardEditPaneExternalCardRecordConnector';

interface ExternalCardModalProps {
  /** Null closes the dialog. */
  entry: MyDayEntryRecord | null;
  /**
   * Called when the dialog or its pane closes, and also when the entry is removed from My Day.
   */
  onClose: () => void;
}

/** The read-only pane of a card in an external service. */
export function ExternalCardModal({ entry, onClose }: ExternalCardModalProps) {
  const { fetchAndUpdateExtendedObjectInfo } = useSyncProviderExtended();
  return (
    <BackdropModal isVisible={!!entry?.objectInfo} onClose={onClose}>
      {entry?.objectInfo && (
        <CardEditPaneExternalCardRecordConnector
          key={entry.id}
          myDayEntry={entry}
          fetchAndUpdateExtendedObjectInfo={fetchAndUpdateExtendedObjectInfo}
          onRemoveFromMyDay={onClose}
        >
          {(paneProps) => <CardEditPane {...paneProps} closeModal={onClose} />}
        </CardEditPaneExternalCardRecordConnector>
      )}
    </BackdropModal>
  );
}
