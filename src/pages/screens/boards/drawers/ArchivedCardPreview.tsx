/*
 * Shows an archived card in the same pane as a normal card, with the parts that the store may lack
 * taken from the archive's response. The connector derives the pane's props from the card, and
 * while the card is archived they are overlaid with a restore button, the listed field values and
 * read-only content. The card's status alone decides about this overlay.
 */
import { useState } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CardStatus } from '../../../../model/enums/CardStatus';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { ArchivedCardContent } from '../../../data/boards/archiveRequests';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { CardEditPane } from '../../../widgets/cardPane/CardEditPane';
import { CardEditPaneCardRecordConnector } from '../../../widgets/cardPane/CardEditPaneCardRecordConnector';
import { ReadOnlyCardContent } from '../../../widgets/cardPane/readOnly/ReadOnlyCardContent';

interface ArchivedCardPreviewProps {
  boardId: string;
  card: CardRecord;
  content: ArchivedCardContent;
  isRestoring: boolean;
  /** Undefined if the user may not restore cards. */
  onRestore: (() => void) | undefined;
  onClose: () => void;
}

/** The pane of an archived card. Once the card is restored, it becomes the normal pane of the stored card. */
export function ArchivedCardPreview({
  boardId,
  card: listed,
  content,
  isRestoring,
  onRestore,
  onClose,
}: ArchivedCardPreviewProps) {
  // The stored record wins over the listed one. When a restore brings the card into the store as
  // active, this value changes and the pane switches without being closed.
  const card = useSyncQueryModelById('card', listed.id) ?? listed;
  const [isActivityShown, setIsActivityShown] = useState(true);
  // A response without field values gives an empty map. If a field occurred twice, its last value
  // would count.
  const values = new Map(
    content.customFieldValue?.map(({ customFieldId = '', value }) => [customFieldId, value]),
  );
  // Without `onRestore` this is undefined, so the pane gets no restore button.
  const restoreButton = onRestore && (
    <ConfirmDialogButton theme="primary" loading={isRestoring} onClick={onRestore}>
      <FormattedMessage id="_.buttons.restore" />
    </ConfirmDialogButton>
  );
  // The overlay is spread after `paneProps` so that it replaces them. For a card that is no longer
  // archived the spread value is false, which adds nothing.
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
          {...(card.status === CardStatus.ARCHIVED && {
            headerButtons: restoreButton,
            customFieldsData: paneProps.customFieldsData && { ...paneProps.customFieldsData, values },
            extraContent: (
              <ReadOnlyCardContent
                sectionId={card.sectionId}
                checklistsData={content.cardChecklist ?? EMPTY}
                checklistItemsData={content.checklistItem ?? EMPTY}
                attachmentsData={content.cardAttachment ?? EMPTY}
              />
            ),
          })}
          closeModal={onClose}
        />
      )}
    </CardEditPaneCardRecordConnector>
  );
}
