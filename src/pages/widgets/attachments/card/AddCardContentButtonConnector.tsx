/*
 * Connects the button for adding card content to the stored data of one card. Files from the
 * button, the clipboard and a drop all pass through the same upload function, so each way reports
 * success and errors alike. The button itself is rendered by `children`, which gets the three
 * actions as its argument.
 */
import type { ReactNode } from 'react';
import type { CardChecklistRecord } from '../../../../model/records/CardChecklistRecord';
import { useSyncCreateCardAttachment } from '../../../data/attachments/useSyncCreateCardAttachment';
import { useSyncCreateCardChecklist } from '../../../data/checklists/useSyncCreateCardChecklist';
import { useDroppedFiles } from '../useDroppedFiles';
import { useFileUpload } from '../useFileUpload';
import type { AddCardContentButtonProps } from './AddCardContentButton';
import { usePastedFiles } from './usePastedFiles';

interface AddCardContentButtonConnectorProps {
  cardId: string;
  readonly: boolean;
  onChecklistCreated: (checklist: CardChecklistRecord) => void;
  onAttachmentAdd: () => void;
  setIsFilesDragOver: (isDragOver: boolean) => void;
  children: (props: AddCardContentButtonProps) => ReactNode;
}

/** Supplies the actions of `AddCardContentButton`, and uploads the files that are pasted or dropped. */
export function AddCardContentButtonConnector({
  cardId,
  readonly,
  onChecklistCreated,
  onAttachmentAdd,
  setIsFilesDragOver,
  children,
}: AddCardContentButtonConnectorProps) {
  const createChecklist = useSyncCreateCardChecklist();
  const createAttachment = useSyncCreateCardAttachment();
  const { upload, errorModal } = useFileUpload(cardId, 'card_attachment');
  const uploadAttachments = (files: readonly File[]) => {
    // The parent is told only if `upload` accepts the files, so a refused selection doesn't count
    // as an added attachment.
    if (upload(files)) onAttachmentAdd();
  };
  // Hooks can't be called conditionally, so a read-only card passes a flag to them instead of
  // skipping them.
  usePastedFiles(!readonly, uploadAttachments);
  useDroppedFiles({
    isEnabled: !readonly,
    onFiles: uploadAttachments,
    onDragOverChange: setIsFilesDragOver,
  });
  return (
    <>
      {!readonly &&
        children({
          uploadAttachments,
          // Creating returns the record immediately, so the parent can respond to the new
          // checklist in the same click.
          createChecklist: (name) => onChecklistCreated(createChecklist({ cardId, name })),
          // The card's ID comes last, so it wins over one that the fields may contain.
          createAttachment: (fields) => createAttachment({ ...fields, cardId }),
        })}
      {errorModal}
    </>
  );
}
