/*
 * Loads a board's forms into a modal and switches between their list and the editor. Closing is
 * decided by the content: the modal calls a `close` handle that belongs to `LoadedBoardForms`
 * while it loads or has failed, and to `BoardForms` afterwards. In the editor, that handle first
 * asks whether the editor may close and then returns to the list, or closes the modal if the board
 * has no forms. An error during rendering replaces the content with a component that shows a toast
 * and closes the modal.
 */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useBoardForms } from '../../../data/forms/useBoardForms';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { ErrorBoundary } from '../../../kit/placeholders/ErrorBoundary';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { BoardFormList } from './BoardFormList';
import { BoardFormEditor, getPublishedToastId } from './editor/BoardFormEditor';
import './TasksToolbarBoardFormModal.css';

interface TasksToolbarBoardFormModalProps {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** Manages the board's forms: a list, or the editor for one of them. */
export function TasksToolbarBoardFormModal({ board, isVisible, onClose }: TasksToolbarBoardFormModalProps) {
  const { canManageForms } = useTeamBoardPermissions(board);
  // Null while no content is mounted. A request to close does nothing then, because of the
  // optional call above the content.
  const content = useRef<{ close: () => void }>(null);
  // Covers both a modal opened without the permission and a permission that is lost while the
  // modal is open. This path calls `onClose` directly, so it doesn't ask about unsaved changes.
  useEffect(() => {
    if (isVisible && !canManageForms) onClose();
  }, [isVisible, canManageForms, onClose]);
  return (
    <BackdropCardModal frameLess isVisible={isVisible} onClose={() => content.current?.close()}>
      <ErrorBoundary fallback={<CloseAfterError onClose={onClose} />}>
        <LoadedBoardForms ref={content} board={board} onClose={onClose} />
      </ErrorBoundary>
    </BackdropCardModal>
  );
}

/**
 * Rendered by the error boundary in place of the broken content, whose `close` handle is gone by
 * then. It therefore calls the modal's `onClose` itself.
 */
function CloseAfterError({ onClose }: { onClose: () => void }) {
  const toasts = useMiniToastNotifications();
  const close = useStableCallback(() => {
    toasts.set(briefErrorNotification(<FormattedMessage id="_.errors.unknown.error-occoured" />));
    onClose();
  });
  // Setting a toast and closing change the state of other components, which must not happen during
  // rendering.
  useEffect(() => close(), [close]);
  return null;
}

interface BoardFormsProps {
  /** `close` asks about unsaved changes, and returns from an opened form to the list. */
  ref: Ref<{ close: () => void }>;
  board: BoardRecord;
  onClose: () => void;
}

function LoadedBoardForms({ ref, board, onClose }: BoardFormsProps) {
  const { forms, isLoaded, load } = useBoardForms(board.id);
  // Starts as true so that the first render shows the spinner. The request begins only in the
  // effect after it.
  const [isLoading, setIsLoading] = useState(true);
  const reload = useStableCallback(async () => {
    setIsLoading(true);
    await load();
    setIsLoading(false);
  });
  useEffect(() => void reload(), [reload]);

  // Without this, a failure would look like a board that has no forms yet.
  const hasFailed = !isLoading && !isLoaded && forms.length === 0;
  // Forms that are already known stay usable when a reload fails: with two forms in `forms` and
  // `isLoaded` false, `hasFailed` is false and the list appears.
  const isReady = !isLoading && !hasFailed;
  // Only one component may fill `ref` at a time. React attaches the handles of children before
  // those of their parents, so without the null this one would replace the handle of `BoardForms`,
  // and closing would skip the question about unsaved changes.
  useImperativeHandle(isReady ? null : ref, () => ({ close: onClose }));
  if (isReady) return <BoardForms ref={ref} board={board} onClose={onClose} />;
  return (
    <div className="BoardForms__loading">
      {hasFailed ? <LoadFailure onRetry={() => void reload()} /> : <LoadingSpinnerIcon size="medium" />}
    </div>
  );
}

function BoardForms({ ref, board, onClose }: BoardFormsProps) {
  const { formatMessage } = useI18n();
  const { forms, hasForms, remove } = useBoardForms(board.id);
  const [formId, setFormId] = useState<string | undefined>();
  // A board without forms opens the editor for a new one at once. This is only the initial value,
  // so later changes of `forms` don't affect it.
  const [isCreating, setIsCreating] = useState(forms.length === 0);
  // The last condition matters when the user deletes the last form in the list: the empty list
  // gives way to the editor for a new form.
  const isEditing = isCreating || formId !== undefined || forms.length === 0;
  // Filled by the mounted editor and null while the list is shown.
  const canCloseEditor = useRef<(() => boolean) | null>(null);
  // Undefined until an editor has been left, null after leaving a new form that was never saved,
  // and otherwise the id of the form that was left.
  const [leftFormId, setLeftFormId] = useState<string | null | undefined>();

  const toasts = useMiniToastNotifications();

  const closeEditor = () => {
    // False means that the editor has opened its own confirmation. It calls this function again
    // once the user has agreed.
    if (canCloseEditor.current && !canCloseEditor.current()) return;
    // Asked at the moment of closing, because `forms` is the value of the last render.
    if (!hasForms()) return onClose();
    setLeftFormId(formId ?? null);
    setFormId(undefined);
    setIsCreating(false);
  };
  // Has no dependency list, so the handle is renewed after each render and `closeEditor` sees the
  // current `formId`.
  useImperativeHandle(ref, () => ({ close: isEditing ? closeEditor : onClose }));
  const openEditor = (id?: string) => {
    // The editor's questions appear under the pointer.
    ignoreDoubleClick();
    setFormId(id);
    setIsCreating(id === undefined);
  };

  if (!isEditing) {
    const boardName = [board.emoji, board.name].filter(Boolean).join(' ');
    return (
      <div className="BoardForms__list">
        <BoardFormList
          header={formatMessage('BoardFormEditor.list.header', { boardName })}
          forms={forms}
          leftFormId={leftFormId}
          onCreate={() => openEditor()}
          onSelect={({ id }) => openEditor(id)}
          onDelete={async (id) => {
            // The toast with the form's link goes only after the deletion has succeeded. If
            // `remove` rejects, it stays.
            await remove(id);
            toasts.delete(getPublishedToastId(id));
          }}
        />
      </div>
    );
  }
  return (
    <BoardFormEditor
      boardId={board.id}
      formId={formId}
      canCloseRef={canCloseEditor}
      onClose={closeEditor}
      onFormSaved={(savedId) => {
        // Turns the editor for a new form into the editor for the saved one. Both updates belong
        // together: the id keeps `isEditing` true when `isCreating` becomes false.
        setFormId(savedId);
        setIsCreating(false);
      }}
    />
  );
}
