/*
 * Shows a card's checklists above its attachments and links the add button to both. A new
 * checklist's ID goes through state to the list, while a new attachment is scrolled into view.
 */
import { memo, useRef, useState } from 'react';
import { AddCardContentButton } from '../attachments/card/AddCardContentButton';
import { AddCardContentButtonConnector } from '../attachments/card/AddCardContentButtonConnector';
import { CardAttachments } from '../attachments/card/CardAttachments';
import { CardCheckLists } from '../checklists/CardCheckLists';
import './CardExtraContent.css';

interface CardExtraContentProps {
  cardId: string;
  sectionId: string | null;
  readonly: boolean;
  /**
   * Should keep its identity between renders, as a state setter does. A new function each time
   * would defeat the `memo` around the component.
   */
  setIsFilesDragOver: (isDragOver: boolean) => void;
}

/** A card's checklists and attachments, and the button that adds either. */
export const CardExtraContent = memo(function CardExtraContent({
  cardId,
  sectionId,
  readonly,
  setIsFilesDragOver,
}: CardExtraContentProps) {
  // Marks the block to scroll to. The scroll waits for the next animation frame, giving React time
  // to render the new attachment, and 'nearest' moves nothing if the block is already in view.
  const attachments = useRef<HTMLDivElement>(null);
  // Null until a checklist is created here, then the ID of the latest one.
  const [newChecklistId, setNewChecklistId] = useState<string | null>(null);
  // The focus stays where it is, because a picture is often pasted in the middle of typing.
  const showAttachments = () =>
    requestAnimationFrame(() => attachments.current?.scrollIntoView({ block: 'nearest' }));
  return (
    <>
      <CardCheckLists
        cardId={cardId}
        sectionId={sectionId}
        readonly={readonly}
        newChecklistId={newChecklistId}
      />
      <div ref={attachments} className="CardExtraContent__attachments">
        <CardAttachments cardId={cardId} readonly={readonly} />
        <AddCardContentButtonConnector
          cardId={cardId}
          readonly={readonly}
          onChecklistCreated={({ id }) => setNewChecklistId(id)}
          onAttachmentAdd={showAttachments}
          setIsFilesDragOver={setIsFilesDragOver}
        >
          {(buttonProps) => <AddCardContentButton {...buttonProps} />}
        </AddCardContentButtonConnector>
      </div>
    </>
  );
});
