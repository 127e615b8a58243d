import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CardStatus } from '../../../../model/enums/CardStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { CardEditPane } from '../../../widgets/cardPane/CardEditPane';
import { CardEditPaneCardRecordConnector } from '../../../widgets/cardPane/CardEditPaneCardRecordConnector';

interface ArchivedCardPreviewProps {
  boardId: string;
  card: CardRecord;
  isRestoring: boolean;
  /** Undefined if the user may not restore cards. */
  onRestore: (() => void) | undefined;
  onClose: () => void;
}

/** The pane of an archived card. Once the card is restored, it becomes the normal pane of the stored card. */
export function ArchivedCardPreview({
  boardId,
  card: listed,
  isRestoring,
  onRestore,
  onClose,
}: ArchivedCardPreviewProps) {
  const card = useSyncQueryModelById('card', listed.id) ?? listed;
  const [isActivityShown, setIsActivityShown] = useState(true);
  const restoreButton = onRestore && (
    <ConfirmDialogButton theme="primary" loading={isRestoring} onClick={onRestore}>
      <FormattedMessage id="_.buttons.restore" />
    </ConfirmDialogButton>
  );
  return (
    <CardEditPaneCardRecordConnector
      card={card}
      boardId={boardId}
      analyticsSource="board"
      selectedTaskActivityId={isActivityShown}
      toggleCardActivityDrawer={() => setIsActivityShown(!isActivityShown)}
      deselectCard={onClose}
    >
      {(paneProps) => (
        <CardEditPane
          {...paneProps}
          closeModal={onClose}
          headerButtons={card.status === CardStatus.ARCHIVED ? restoreButton : paneProps.headerButtons}
        />
      )}
    </CardEditPaneCardRecordConnector>
  );
}
