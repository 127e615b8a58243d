/*
 * Shows a dialog form that either creates a template from a board or edits and deletes an existing
 * one. The entered values are held as kept state, beside the base version against which an update
 * is saved. Submitting passes through run to create or update, and the parent hears of it once the
 * request has succeeded. If an update conflicts with another member's, the form takes over the
 * merged texts and stays open for another save. Closing goes through the form's handle, so that
 * changed values can be asked about first.
 */
import { isEqual } from 'es-toolkit';
import { Trash2 } from 'lucide-react';
import { type FormEvent, type Ref, useId, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { FormattedList } from '../../../i18n/FormattedList';
import { useI18n } from '../../../i18n/useI18n';
import { BOARD_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { WorkspaceTemplateType } from '../../../model/enums/WorkspaceTemplateType';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { TemplateTexts } from '../../data/boards/boardTemplateRequests';
import { useSyncBoardTemplates } from '../../data/boards/useSyncBoardTemplates';
import { useDialogRequest } from '../../data/rest/useDialogRequest';
import { useKeptState } from '../../data/settings/useKeptState';
import { EditConflictMessage } from '../../data/updates/EditConflictMessage';
import { EditConflictError, isDeletedError } from '../../data/updates/saveMerged';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { keepUndoSteps } from '../../kit/fields/keepUndoSteps';
import { TextField } from '../../kit/fields/TextField';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../kit/modals/DiscardConfirmation';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { RadioButton } from '../../kit/toggles/RadioButton';
import './CreateEditBoardTemplateModal.css';

interface TemplateValues extends TemplateTexts {
  /**
   * Sent only when a template is created. An update leaves it out, and edit mode disables the
   * radio buttons.
   */
  readonly templateType: WorkspaceTemplateType;
}

/**
 * The mode decides which other props exist, so code must check it before it reads templateId,
 * boardId or the callbacks for deletion.
 */
type TemplateFormProps = { onDismiss: () => void; onAfterSave: () => void } & (
  | {
      mode: 'create';
      boardId: string;
      originalBoardName?: string | undefined;
      /**
       * Without a workspace the template is still created, but the field that names the
       * destination and the analytics event are left out.
       */
      workspace?: Pick<SpaceRecord, 'id' | 'name'> | null | undefined;
    }
  | {
      mode: 'edit';
      templateId: string;
      initialValues: TemplateValues;
      onAfterDelete: () => void;
      /** Called when it turns out that another member has deleted the template. */
      onGone: () => void;
    }
);

const EMPTY_VALUES: TemplateValues = { name: '', desc: '', templateType: WorkspaceTemplateType.WorkflowOnly };

/** Saves a board as a template of its workspace, or edits or deletes such a template. */
export function CreateEditBoardTemplateModal({
  isVisible,
  ...props
}: TemplateFormProps & { isVisible: boolean }) {
  // TemplateForm passes this ref on to its DiscardConfirmation, which lets the dialog's onClose
  // ask about changes that only the form knows. It is null while the form is not mounted.
  const form = useRef<ClosableFormHandle>(null);
  return (
    <BackdropCardModal
      frameLess
      isVisible={isVisible}
      onClose={() => closeUnlessRefused(form.current, props.onDismiss)}
    >
      <TemplateForm {...props} ref={form} />
    </BackdropCardModal>
  );
}

/**
 * This is a component of its own because the hooks for closing and for the header id belong to the
 * surrounding modal, so they have to run inside BackdropCardModal.
 */
function TemplateForm({ ref, ...props }: TemplateFormProps & { ref: Ref<ClosableFormHandle> }) {
  const { formatMessage } = useI18n();
  const templates = useSyncBoardTemplates();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const headerId = useBackdropModalHeaderId();
  const close = useBackdropModalClose();
  // Radio buttons with the same name form one group in the browser. A generated name keeps them
  // apart from other groups on the page.
  const radioName = useId();
  // Editing a template with the id "a1" gives "template a1" for the values and "template a1 base"
  // for the version they build on.
  const key = `template ${props.mode === 'edit' ? props.templateId : props.boardId}`;
  // Serves as the starting point and as the measure for unsaved changes: the form counts as
  // modified when its values differ from these.
  const initialValues = props.mode === 'edit' ? props.initialValues : EMPTY_VALUES;
  const boardId = props.mode === 'edit' ? undefined : props.boardId;
  const [values, setValues] = useKeptState(key, initialValues, { boardId });
  /** The latest version that the user has seen. */
  const [base, setBase] = useKeptState<TemplateTexts>(`${key} base`, initialValues, {
    // The base counts as changed even while it equals the initial values, so that it is kept along
    // with the texts that build on it.
    isChanged: () => true,
    boardId,
  });
  /** Another member's texts that conflict with the user's. */
  const [rivalTexts, setRivalTexts] = useState<readonly string[]>([]);
  // Saving and deleting share this one busy flag, so either locks the whole form. While it is set,
  // the form does not count as modified and closing raises no question.
  const { isBusy: isSaving, run } = useDialogRequest(
    () => {},
    '_.errors.unknown.error-occoured',
    'CreateEditBoardTemplateModal.deleted',
  );
  const [isConfirming, setIsConfirming] = useState(false);
  // The id is made once per mounted form, so a second attempt sends the same one. With a new id
  // each time, a save whose response was lost could lead to two templates.
  const [newId] = useState(() => createGlobalModelId('uuid4'));
  // A name of spaces only counts as empty. Trimming is just for this check; the values keep what
  // was typed.
  const canSave = values.name.trim() !== '' && !isSaving;

  // Resolves after a conflict too, but then without calling onAfterSave, which leaves the dialog
  // open.
  async function update(templateId: string, onGone: () => void) {
    const { templateType, ...texts } = values;
    // Clears the message about an earlier conflict, which this attempt may resolve.
    setRivalTexts([]);
    try {
      await templates.update(templateId, base, texts);
    } catch (error) {
      // There is no return here: the error goes on to the next check, which rethrows everything
      // but conflicts so that run receives it.
      if (isDeletedError(error)) onGone();
      if (!(error instanceof EditConflictError)) throw error;
      // The merged texts replace the user's, while templateType stays as it was because it comes
      // from values.
      setValues({ ...values, ...error.merged });
      // The next save has to build on the version that the user now gets to see. With the old base
      // it could run into the same conflict again.
      setBase(error.current);
      // Any entry here makes the conflict message appear, which quotes these texts.
      setRivalTexts([...error.conflicts.values()].map(String));
      return;
    }
    props.onAfterSave();
  }

  async function create(boardId: string) {
    await templates.create(boardId, { ...values, templateId: newId });
    // Only create mode gets here, but TypeScript needs the check to know that workspace exists.
    if (props.mode === 'create' && props.workspace) {
      // Placed after the await, so a failed creation is not counted.
      analytics?.track('custom_board_template_created', {
        extra_str1: props.workspace.id,
        extra_str2: values.templateType,
        extra_str3: boardId,
      });
    }
    toasts.set(briefNotification('ACTION', formatMessage('CreateEditBoardTemplateModal.templateCreated')));
    props.onAfterSave();
  }

  function handleSubmit(event: FormEvent) {
    event.preventDefault();
    // React events bubble through the component tree, even out of a portal. Without this, a form
    // around the dialog would receive the submit as well.
    event.stopPropagation();
    // Holds whatever triggered the submit, so an empty name or a second submit during a request
    // goes no further.
    if (!canSave) return;
    void run(() => (props.mode === 'edit' ? update(props.templateId, props.onGone) : create(props.boardId)));
  }

  // This is only a hint: the board's name is not taken over, and the user has to type one before
  // saving is possible.
  const namePlaceholder =
    props.mode === 'create' && props.originalBoardName
      ? formatMessage('CreateEditBoardTemplateModal.name.placeholderWithBoard', {
          boardName: props.originalBoardName,
        })
      : formatMessage('CreateEditBoardTemplateModal.name.placeholder');

  return (
    <form className="CreateEditBoardTemplateModal" onSubmit={handleSubmit}>
      <h2 id={headerId}>{formatMessage(`CreateEditBoardTemplateModal.title.${props.mode}`)}</h2>
      <TextField
        autoFocus
        privateInSessionReplay
        value={values.name}
        // A board that is created from the template takes this name.
        maxLength={BOARD_NAME_MAX_LENGTH}
        placeholder={namePlaceholder}
        aria-label={formatMessage('CreateEditBoardTemplateModal.name.placeholder')}
        disabled={isSaving}
        onChange={(name) => setValues({ ...values, name })}
      />
      <div role="radiogroup" aria-labelledby={headerId}>
        {Object.values(WorkspaceTemplateType).map((type) => (
          // biome-ignore lint/a11y/noLabelWithoutControl: `RadioButton` renders the input
          <label key={type} className="CreateEditBoardTemplateModal__type">
            <RadioButton
              name={radioName}
              value={type}
              selectedValue={values.templateType}
              disabled={isSaving || props.mode === 'edit'}
              onChange={(templateType) => setValues({ ...values, templateType })}
            />
            {formatMessage(`CreateEditBoardTemplateModal.templateType.${type}`)}
          </label>
        ))}
      </div>
      {props.mode === 'create' && props.workspace && (
        // biome-ignore lint/a11y/noLabelWithoutControl: `TextField` renders the input
        <label className="CreateEditBoardTemplateModal__field">
          {formatMessage('CreateEditBoardTemplateModal.saveTo')}
          <TextField readOnly privateInSessionReplay tabIndex={-1} value={props.workspace.name} />
        </label>
      )}
      <label className="CreateEditBoardTemplateModal__field">
        {formatMessage('CreateEditBoardTemplateModal.description.label')}
        <textarea
          ref={keepUndoSteps}
          rows={3}
          data-private="lipsum"
          value={values.desc}
          placeholder={formatMessage('CreateEditBoardTemplateModal.description.placeholder')}
          disabled={isSaving}
          onChange={({ target }) => setValues({ ...values, desc: target.value })}
        />
      </label>
      {rivalTexts.length > 0 && (
        <EditConflictMessage
          changes={
            <bdi data-private="lipsum">
              <FormattedList value={rivalTexts.map((text) => `“${text}”`)} type="conjunction" style="long" />
            </bdi>
          }
        />
      )}
      <div className="CreateEditBoardTemplateModal__buttons u-sticky-buttons">
        {props.mode === 'edit' && (
          <button
            type="button"
            className={`${getButtonLook('plain')} CreateEditBoardTemplateModal__delete`}
            disabled={isSaving}
            onClick={() => setIsConfirming(true)}
          >
            <Trash2 className="u-small-icon" aria-hidden />
            {formatMessage('CreateEditBoardTemplateModal.deleteTemplate')}
          </button>
        )}
        <ConfirmDialogButton type="submit" theme="primary" disabled={!canSave} loading={isSaving}>
          {formatMessage('_.buttons.save')}
        </ConfirmDialogButton>
      </div>
      <CloseButton
        className="CreateEditBoardTemplateModal__close"
        disabled={isSaving}
        onClick={() => close?.()}
      />
      <DiscardConfirmation
        ref={ref}
        isModified={!isSaving && !isEqual(values, initialValues)}
        onClose={props.onDismiss}
      />
      {props.mode === 'edit' && (
        <ConfirmModal
          isVisible={isConfirming}
          headerElement={formatMessage('CreateEditBoardTemplateModal.confirm.title')}
          mainElement={formatMessage('CreateEditBoardTemplateModal.confirm.content')}
          declineElement={formatMessage('_.buttons.cancel')}
          acceptElement={formatMessage('_.buttons.yes')}
          onDecline={() => setIsConfirming(false)}
          onAccept={() => {
            // The question closes before the request starts, so after a failure the user is back
            // at the form.
            setIsConfirming(false);
            // onAfterDelete is called only if the removal succeeds; a failure goes to run instead.
            void run(() => templates.remove(props.templateId).then(props.onAfterDelete));
          }}
        />
      )}
    </form>
  );
}
