/*
 * Lists the forms of a board and lets the user open, create or delete one, or copy the link of an
 * active one. The parent owns the forms and carries out the actions, while the list itself
 * remembers only which form is waiting for the deletion to be confirmed. A click on a form's
 * delete button sets that id, which opens the confirmation, and accepting it runs the parent's
 * request. When the user comes back from the editor, the focus goes to the button that fits the
 * form just left.
 */
import { Copy, Plus, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { FormStatus } from '../../../../model/enums/FormStatus';
import type { BoardForm } from '../../../data/forms/BoardForm';
import { getBoardFormLink } from '../../../data/forms/useBoardForms';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { BareButton } from '../../../kit/buttons/BareButton';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { CopyButton } from '../../../kit/buttons/copy/CopyButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useAutoFocus } from '../../../kit/fields/useAutoFocus';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import './BoardFormList.css';

interface BoardFormListProps {
  header: string;
  forms: readonly BoardForm[];
  /**
   * The form whose editor the user has just left, which gets the focus. Null after leaving a new form that was never
   * saved.
   */
  leftFormId: string | null | undefined;
  onCreate: () => void;
  onSelect: (form: BoardForm) => void;
  /** Rejects if the form can't be deleted. */
  onDelete: (formId: string) => Promise<void>;
}

export function BoardFormList({
  header,
  forms,
  leftFormId,
  onCreate,
  onSelect,
  onDelete,
}: BoardFormListProps) {
  const { formatMessage } = useI18n();
  const createButton = useRef<HTMLButtonElement>(null);
  // Null and undefined differ here: null focuses this button, undefined focuses nothing, and an id
  // such as 'a' focuses the list item with that id.
  useAutoFocus(createButton, leftFormId === null);
  // The id both opens the confirmation and names the form to delete, so the two can't disagree.
  const [deletedId, setDeletedId] = useState<string | null>(null);
  const closeConfirmation = () => setDeletedId(null);
  // The hook receives the way to close the confirmation and the text for an unknown error, and
  // isBusy shows the running request in the modal.
  const { isBusy, run } = useDialogRequest(closeConfirmation, '_.errors.unknown.error-occoured');
  // Declining does nothing while the deletion runs, so the confirmation can't be closed before the
  // outcome is known. The check of deletedId on accepting narrows its type, as onDelete needs a
  // string.
  return (
    <CardModalContent>
      <div className="BoardFormList">
        <CardModalContentHeader>
          <span className="u-cut" dir="auto">
            {header}
          </span>
        </CardModalContentHeader>
        <ul className="BoardFormList__forms">
          {forms.map((form) => (
            <BoardFormItem
              key={form.id}
              form={form}
              isFocused={form.id === leftFormId}
              onClick={() => onSelect(form)}
              onDeleteClick={() => setDeletedId(form.id)}
            />
          ))}
        </ul>
        <ButtonBlock ref={createButton} onClick={onCreate}>
          <Plus className="u-small-icon" aria-hidden />
          {formatMessage('BoardFormEditor.list.newForm')}
        </ButtonBlock>
      </div>
      <ConfirmModal
        isVisible={deletedId !== null}
        isLoading={isBusy}
        headerElement={formatMessage('BoardFormEditor.confirm.remove.title')}
        mainElement={formatMessage('BoardFormEditor.confirm.remove.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.delete')}
        onDecline={() => !isBusy && closeConfirmation()}
        onAccept={() => void run(async () => deletedId && onDelete(deletedId))}
      />
    </CardModalContent>
  );
}

interface BoardFormItemProps {
  form: BoardForm;
  isFocused: boolean;
  onClick: () => void;
  onDeleteClick: () => void;
}

function BoardFormItem({ form, isFocused, onClick, onDeleteClick }: BoardFormItemProps) {
  const { id, name, status } = form;
  const { formatMessage } = useI18n();
  const openButton = useRef<HTMLButtonElement>(null);
  // The item compares nothing itself: the list passes true to the one whose id equals leftFormId.
  useAutoFocus(openButton, isFocused);
  const isActive = status === FormStatus.ACTIVE;
  // This completes the key of the translated status, so each result needs a message. A status that
  // is neither active nor draft counts as archived.
  const statusName = isActive ? 'active' : status === FormStatus.DRAFT ? 'draft' : 'archived';
  // An empty name falls back to a translated placeholder. React would write data-active="false"
  // for false, which a selector for the bare attribute would still match, so undefined removes the
  // attribute. The copy button appears only for active forms.
  return (
    <li className="BoardFormItem u-row">
      <BareButton ref={openButton} className="BoardFormItem__open" onClick={onClick}>
        <span className="u-cut" dir="auto">
          {name || formatMessage('BoardFormEditor.list.unnamedForm')}
        </span>
        <small data-active={isActive || undefined}>
          {formatMessage(`BoardFormEditor.list.status.${statusName}`)}
        </small>
      </BareButton>
      <div className="BoardFormItem__tools u-row-tool">
        {isActive && (
          <CopyButton
            icon={<Copy aria-hidden />}
            link={getBoardFormLink(id)}
            tooltipText={formatMessage('BoardFormEditor.list.copyLinkTooltip')}
          />
        )}
        <IconButton aria-label={formatMessage('_.buttons.delete')} onClick={onDeleteClick}>
          <Trash2 aria-hidden />
        </IconButton>
      </div>
    </li>
  );
}
