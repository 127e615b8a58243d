/*
 * Edits a draft of a form beside a side panel with its possible questions and its settings.
 * Changes go into the draft from `useBoardFormDraft` and reach the server only through `send`,
 * which handles conflicts and deleted forms for saving, previewing and publishing alike. Closing
 * is shared with the host: the host asks `canClose`, which may open a confirmation and refuse.
 * After the user has agreed, `leave` sets a flag and closes the dialog, and `finishLeaving` then
 * calls the host again, which now gets a yes.
 */
import { Copy, Plus, X } from 'lucide-react';
import { type RefObject, useEffect, useRef, useState } from 'react';
import { withoutIndex } from '../../../../../base/withoutIndex';
import { useI18n } from '../../../../../i18n/useI18n';
import { FormStatus } from '../../../../../model/enums/FormStatus';
import { useAnalytics } from '../../../../analytics/AnalyticsProvider';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { isBoardFormValid, placeQuestion } from '../../../../data/forms/boardFormChanges';
import { getBoardFormLink, isFormConflict } from '../../../../data/forms/useBoardForms';
import { useDialogRequest } from '../../../../data/rest/useDialogRequest';
import { isDeletedError } from '../../../../data/updates/saveMerged';
import { ButtonInlineText } from '../../../../kit/buttons/ButtonInlineText';
import { ButtonRounded } from '../../../../kit/buttons/ButtonRounded';
import { CloseButton } from '../../../../kit/buttons/CloseButton';
import { useCopyLink } from '../../../../kit/buttons/copy/useCopyLink';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../../kit/drag/scrollNearEdges';
import { DynamicTextArea } from '../../../../kit/fields/DynamicTextArea';
import { useAutoFocus } from '../../../../kit/fields/useAutoFocus';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../../../kit/modals/BackdropModalContext';
import { ConfirmModal } from '../../../../kit/modals/ConfirmModal';
import { useLeaveGuard } from '../../../../kit/modals/useLeaveGuard';
import { TabsNavigationButtonsBar } from '../../../../kit/navigation/TabsNavigationButtonsBar';
import { MiniToastNotificationTheme } from '../../../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../../../kit/toasts/MiniToastNotificationsContext';
import { TooltipSmallInfo } from '../../../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../../../kit/utils/ignoreDoubleClick';
import { CustomFieldsModal } from '../../../../widgets/customFields/creation/CustomFieldsModal';
import { AttachedFormField } from '../questions/AttachedFormField';
import { BoardFormPreview } from './BoardFormPreview';
import { FormConflicts } from './FormConflicts';
import { FormCover } from './FormCover';
import {
  DraggableComponent,
  DroppableFieldContainer,
  FormDragContext,
  SortableQuestion,
} from './FormDragContext';
import { FormSettings } from './FormSettings';
import { useBoardFormDraft } from './useBoardFormDraft';
import { type FormComponent, useFormComponents } from './useFormComponents';
import './BoardFormEditor.css';

/**
 * The ids also form the ends of the message ids for the tab labels, so a new tab needs a matching
 * message.
 */
const TABS = ['content', 'settings'] as const;

/**
 * One value for all dialogs, so at most one of them is open.
 */
type Dialog = 'customField' | 'preview' | 'delete' | 'close';

interface BoardFormEditorProps {
  boardId: string;
  /** Undefined for a new form. */
  formId: string | undefined;
  /** Asks the host to close the editor. The host first calls the function in `canCloseRef`. */
  onClose: () => void;
  /** Receives a function that returns whether the editor may close now. It asks the user about unsaved changes. */
  canCloseRef: RefObject<(() => boolean) | null>;
  /** Called after the first save of a new form. */
  onFormSaved: (formId: string) => void;
}

/** Composes a form as visitors will see it. */
export function BoardFormEditor({
  boardId,
  formId,
  onClose,
  canCloseRef,
  onFormSaved,
}: BoardFormEditorProps) {
  const { formatMessage } = useI18n();
  const headerId = useBackdropModalHeaderId();
  const analytics = useAnalytics();
  const form = useBoardFormDraft(boardId, formId);
  const { draft, isChanged, change } = form;
  // `nameField` is kept apart from `layout`. It is shown first, always required, and can't be
  // moved or removed.
  const { nameField, layout } = draft.config;
  const { properties, customFields, customFieldsById, createQuestion } = useFormComponents(boardId, layout);
  const { isBusy, run } = useDialogRequest(
    () => {},
    '_.errors.unknown.error-occoured',
    'BoardFormEditor.toast.formDeleted',
  );
  const toasts = useMiniToastNotifications();
  const showPublished = usePublishedToast();
  const [tab, setTab] = useState<(typeof TABS)[number]>('content');
  const [dialog, setDialog] = useState<Dialog | null>(null);
  // At most one question is expanded, and the name field counts as one of them. An expanded
  // question can't be dragged.
  const [expandedId, setExpandedId] = useState<string | null>(null);
  // Null hides the list of conflicts. It is filled when a request fails because of conflicting
  // changes.
  const [conflicts, setConflicts] = useState<ReadonlyMap<string, unknown> | null>(null);

  const formName = useRef<HTMLInputElement>(null);
  useAutoFocus(formName, !formId);

  // True once the user has confirmed discarding or deleting. It is a ref because `canClose` and a
  // running save must see it at once, without waiting for a render.
  const isLeaving = useRef(false);
  // Has a side effect besides its answer: with unsaved changes it opens the confirmation and
  // returns false. The caller must then stop, since the confirmation starts the closing anew. An
  // unchanged draft, or one that the user has agreed to give up, returns true without asking.
  const canClose = useStableCallback(() => {
    if (isLeaving.current || !isChanged) return true;
    setDialog('close');
    return false;
  });
  // Lends the check to the host while the editor is mounted. Without the cleanup, the host could
  // later ask an editor that is gone.
  useEffect(() => {
    canCloseRef.current = canClose;
    return () => {
      canCloseRef.current = null;
    };
  }, [canCloseRef, canClose]);
  // The guard uses the same check with the opposite meaning: true holds the user back. The
  // returned function hands over the step that was held back, if there is one, for `finishLeaving`
  // to run or for the cancel button to drop.
  const takeWaitingLeave = useLeaveGuard(() => !canClose());
  // Doesn't close the editor itself. It hides the confirmation, whose `onLeave` then calls
  // `finishLeaving`.
  const leave = () => {
    isLeaving.current = true;
    setDialog(null);
  };
  // Closing the editor together with its confirmation would leave the focus nowhere.
  const finishLeaving = () => {
    // A cancelled confirmation ends here, because only `leave` sets the flag.
    if (!isLeaving.current) return;
    // The host calls `canClose` again during this call. The flag makes it return true although the
    // draft may still be changed, so no second confirmation opens. A step that was held back
    // follows after the closing.
    onClose();
    takeWaitingLeave()?.();
  };

  // Wraps each request that stores the draft or changes its status. The requests put their
  // follow-up steps after their `await`, so a failure skips those steps: no preview opens and no
  // toast appears.
  const send = (request: () => Promise<void>) =>
    run(() => {
      // Removes the conflicts of an earlier attempt, so that those on display belong to the latest
      // one.
      setConflicts(null);
      return request().catch((error) => {
        if (isFormConflict(error)) {
          // A conflict is shown in the editor and ends here. It isn't thrown again, so `run`
          // doesn't treat it as an error.
          setConflicts(error.conflicts);
          return;
        }
        // The draft is restarted before the error goes on to `run`, which has been given a message
        // for a deleted form.
        if (isDeletedError(error)) form.restart();
        throw error;
      });
    });
  // For a new form, `formId` is undefined and differs from the stored id, so the host learns the
  // id. Once the host has passed it back, further saves of the same form don't report it again.
  const save = () =>
    send(async () => {
      const saved = await form.save();
      // The user may have closed the editor during the request.
      if (saved.id !== formId && !isLeaving.current) onFormSaved(saved.id);
    });
  // The preview receives only the form's id and not the draft, so unsaved changes have to be
  // stored first. An unchanged draft opens without a request to save.
  const preview = () =>
    send(async () => {
      if (isChanged) await form.save();
      setDialog('preview');
    });
  const togglePublish = () => {
    // The second half would take the first one back.
    ignoreDoubleClick();
    return send(async () => {
      // The status before the request tells which way the switch goes, both for the tracked event
      // and for the toast afterwards.
      const wasActive = draft.status === FormStatus.ACTIVE;
      const extras = { extra_str1: boardId, extra_str2: formId ?? '' };
      analytics?.track(wasActive ? 'form_unpublished' : 'form_published', extras);
      // The id and status come from the result of the request. The link is shown only if the form
      // has really become active, and unpublishing removes the toast that may still offer the
      // link.
      const { id, status } = await form.togglePublish();
      if (wasActive) toasts.delete(getPublishedToastId(id));
      else if (status === FormStatus.ACTIVE) showPublished(id);
    });
  };

  // Replaces the whole list of questions. The callers build a new array from the `layout` of the
  // current render and don't change the existing one.
  const setLayout = (next: readonly BoardFormField[]) => change({ layout: next });
  // Serves both ways to add a component: a drop passes its target index, and the button in the
  // side panel passes `layout.length` to append.
  const add = (component: FormComponent, index: number) => {
    const question = createQuestion(component);
    setLayout(placeQuestion(layout, question, index));
    // Opens the new question for editing and thereby collapses the one that was open.
    setExpandedId(question.id);
  };
  // The two calls may come in either order. If A is open and B is clicked, B may be set first: A's
  // collapse then finds B and leaves it. If A collapses first, the value goes from A to null and
  // then to B.
  const getExpansion = (id: string) => ({
    isExpanded: expandedId === id,
    // The click that collapses one question may have expanded another.
    onExpandChange: (isExpanded: boolean) =>
      setExpandedId((current) => (isExpanded ? id : current === id ? null : current)),
  });
  // Renders both lists of the side panel, the task properties and the custom fields. Adding is
  // disabled during a request, so the draft doesn't change under it.
  const renderComponents = (components: readonly FormComponent[]) => (
    <ul className="BoardFormEditor__components">
      {components.map((component) => (
        <DraggableComponent
          key={component.key}
          component={component}
          isDisabled={isBusy}
          onAdd={() => add(component, layout.length)}
        />
      ))}
    </ul>
  );
  // The buttons combine this with `isChanged`: saving needs a valid draft with changes, publishing
  // a valid one without. The two are therefore never enabled together, and a user saves before
  // publishing. The preview needs only a valid draft, since it saves by itself.
  const isValid = isBoardFormValid(draft);
  // A disabled `fieldset` switches off the native controls inside it, while the cover and the
  // sortable questions get `isDisabled` separately. The close button calls the host's `onClose`
  // and not `leave`, so that unsaved changes are asked about. Questions are keyed by id and not by
  // index, which lets them keep their state when they move.
  return (
    <div className="BoardFormEditor">
      <h2 id={headerId} className="u-visually-hidden">
        {draft.name || formatMessage('BoardFormEditor.list.unnamedForm')}
      </h2>
      <FormDragContext
        layout={layout}
        onAdd={add}
        onMove={(question, index) => setLayout(placeQuestion(layout, question, index))}
      >
        <div className="BoardFormEditor__body">
          <fieldset className={`BoardFormEditor__form ${SCROLLABLE_CONTAINER_CLASSNAME}`} disabled={isBusy}>
            <FormCover draft={draft} change={change} isDisabled={isBusy} />
            <div className="BoardFormEditor__titles">
              <input
                ref={formName}
                className="BoardFormEditor__name"
                value={draft.name}
                placeholder={formatMessage('BoardFormEditor.form.namePlaceholder')}
                aria-label={formatMessage('BoardFormEditor.form.namePlaceholder')}
                dir="auto"
                onChange={({ target }) => form.rename(target.value)}
              />
              <DynamicTextArea
                theme="MINIMAL"
                value={draft.config.description}
                placeholder={formatMessage('BoardFormEditor.form.descriptionPlaceholder')}
                aria-label={formatMessage('BoardFormEditor.form.descriptionPlaceholder')}
                dir="auto"
                onChange={(description) => change({ description })}
              />
            </div>
            <div className="BoardFormEditor__questions">
              <AttachedFormField
                field={{ ...nameField, field: 'name', required: true }}
                {...getExpansion(nameField.id)}
                onChange={({ alias, description, placeholder }) =>
                  change({
                    nameField: {
                      ...nameField,
                      alias: alias ?? nameField.alias,
                      description: description ?? nameField.description,
                      placeholder: placeholder ?? nameField.placeholder,
                    },
                  })
                }
              />
              <ul>
                {layout.map((question, index) => (
                  <SortableQuestion
                    key={question.id}
                    id={question.id}
                    isDisabled={isBusy || expandedId === question.id}
                    onStep={(step) => setLayout(placeQuestion(layout, question, index + step))}
                  >
                    {(onMoveKeyDown) => (
                      <AttachedFormField
                        field={question}
                        customField={customFieldsById[question.customFieldId ?? '']}
                        {...getExpansion(question.id)}
                        onChange={(changes) => setLayout(layout.with(index, { ...question, ...changes }))}
                        onRemove={() => setLayout(withoutIndex(layout, index))}
                        onMoveKeyDown={onMoveKeyDown}
                      />
                    )}
                  </SortableQuestion>
                ))}
              </ul>
              <DroppableFieldContainer />
            </div>
          </fieldset>
          <aside className="BoardFormEditor__side">
            <header className="BoardFormEditor__head">
              <TabsNavigationButtonsBar
                label={formatMessage('_.show')}
                theme="switch"
                className="BoardFormEditor__bar"
                listClassName="BoardFormEditor__tabs"
                ids={TABS}
                activeId={tab}
                renderButton={(id) => formatMessage(`BoardFormEditor.tabs.${id}`)}
                onSelect={setTab}
              />
              <CloseButton onClick={onClose} />
            </header>
            {tab === 'settings' ? (
              <FormSettings
                draft={draft}
                change={change}
                isStored={form.isStored}
                isDisabled={isBusy}
                onDelete={() => setDialog('delete')}
              />
            ) : (
              <>
                {properties.length > 0 && <h3>{formatMessage('BoardFormEditor.sidebar.taskProperties')}</h3>}
                {renderComponents(properties)}
                <h3>{formatMessage('BoardFormEditor.sidebar.customFields')}</h3>
                {renderComponents(customFields)}
                <ButtonInlineText
                  theme="action"
                  accessory={<Plus className="u-small-icon" aria-hidden />}
                  disabled={isBusy}
                  onClick={() => setDialog('customField')}
                >
                  {formatMessage('BoardFormEditor.sidebar.addCustomField')}
                </ButtonInlineText>
              </>
            )}
          </aside>
        </div>
      </FormDragContext>
      {conflicts && <FormConflicts boardId={boardId} conflicts={conflicts} />}
      <footer className="BoardFormEditor__footer">
        <ButtonRounded theme="flat" disabled={!isValid} isLoading={isBusy} onClick={() => void preview()}>
          {formatMessage('BoardFormEditor.buttons.preview')}
        </ButtonRounded>
        <ButtonRounded disabled={!isValid || !isChanged} isLoading={isBusy} onClick={() => void save()}>
          {formatMessage('_.buttons.save')}
        </ButtonRounded>
        <ButtonRounded
          theme="secondary"
          disabled={!isValid || isChanged}
          isLoading={isBusy}
          onClick={() => void togglePublish()}
        >
          {formatMessage(
            draft.status === FormStatus.ACTIVE
              ? 'BoardFormEditor.buttons.unpublish'
              : 'BoardFormEditor.buttons.publish',
          )}
        </ButtonRounded>
      </footer>

      <CustomFieldsModal
        boardId={boardId}
        isVisible={dialog === 'customField'}
        onDismiss={() => setDialog(null)}
      />
      <BackdropCardModal frameLess isVisible={dialog === 'preview'} onClose={() => setDialog(null)}>
        <BoardFormPreview formId={draft.id} />
      </BackdropCardModal>
      <ConfirmModal
        isVisible={dialog === 'delete'}
        onLeave={finishLeaving}
        isLoading={isBusy}
        headerElement={formatMessage('BoardFormEditor.confirm.remove.title')}
        mainElement={formatMessage('BoardFormEditor.confirm.remove.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.delete')}
        // A deletion can't be stopped, and the editor closes with this dialog when it ends.
        onDecline={() => !isBusy && setDialog(null)}
        onAccept={() =>
          void run(async () => {
            // If the deletion fails, the next two steps are skipped: the toast stays, and so do
            // the dialog and the editor. After a success, `leave` lets the editor close even with
            // unsaved changes, as there is no form left to keep them for.
            await form.remove();
            toasts.delete(getPublishedToastId(draft.id));
            leave();
          })
        }
      />
      <ConfirmModal
        isVisible={dialog === 'close'}
        onLeave={finishLeaving}
        headerElement={formatMessage('BoardFormEditor.confirm.close.title')}
        mainElement={formatMessage('BoardFormEditor.confirm.close.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.discard')}
        onDecline={() => {
          setDialog(null);
          // Drops the step that was held back. Otherwise it would run when the editor is closed
          // later for another reason.
          takeWaitingLeave();
        }}
        onAccept={leave}
      />
    </div>
  );
}

/**
 * One id per form, shared by the editor and the list. It lets either of them remove the toast of a
 * form that is unpublished or deleted, without touching the toast of another form.
 */
export function getPublishedToastId(formId: string): string {
  return `published-form-${formId}`;
}

/** Returns a function that shows a published form's link until the user goes on or another toast appears. */
function usePublishedToast(): (formId: string) => void {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const copyLink = useCopyLink();
  return (formId) => {
    // Computed once, so the link in the message and the copied one are the same.
    const link = getBoardFormLink(formId);
    toasts.set({
      id: getPublishedToastId(formId),
      yieldsToNext: true,
      leaves: 'atNextInput',
      theme: MiniToastNotificationTheme.ACTION,
      message: `${formatMessage('BoardFormEditor.toast.formPublished')} ${link}`,
      actionsId: ['COPY', 'DISMISS'],
      renderButton: (id) => {
        // The text serves twice: as the tooltip and, visually hidden, as the button's name for
        // screen readers, which skip the icon.
        const text = formatMessage(id === 'COPY' ? '_.buttons.copy' : '_.buttons.dismiss');
        return (
          // Closer to the icon, the toast would cover the tooltip.
          <TooltipSmallInfo as="span" text={text} offset={24}>
            {id === 'COPY' ? <Copy aria-hidden /> : <X aria-hidden />}
            <span className="u-visually-hidden">{text}</span>
          </TooltipSmallInfo>
        );
      },
      onActionClick: (id) => {
        if (id === 'COPY') void copyLink(link);
      },
    });
  };
}
