/*
 * Edits one automation, new or existing, as a draft with a trigger and a list of actions. The rows
 * change the draft through updater functions, and the footer saves it together with the version it
 * is based on. A successful save returns to the list in a transition, a conflict puts the merged
 * draft and the rival version on screen, and other errors go on to the dialog request. Choosing an
 * example replaces the whole draft with a preset, which brings its own fixed rows.
 */
import { ArrowLeft, Plus, Trash2 } from 'lucide-react';
import { useRef, useState, useTransition } from 'react';
import { flushSync } from 'react-dom';
import { createGlobalModelId } from '../../../../../base/createGlobalModelId';
import { withoutIndex } from '../../../../../base/withoutIndex';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import { useAnalytics } from '../../../../analytics/AnalyticsProvider';
import {
  type AutomationDraft,
  canSaveDraft,
  changeAction,
  changeTrigger,
  createDraft,
  createPresetDraft,
  EMPTY_DRAFT,
  fromMergeable,
  getFreeOptions,
} from '../../../../data/automations/automationDraft';
import type { AutomationPreset } from '../../../../data/automations/automationPresets';
import {
  type BoardAutomation,
  type BoardAutomationAction,
  toActionOption,
} from '../../../../data/automations/BoardAutomation';
import {
  isAutomationConflict,
  useSyncUpdateAutomation,
} from '../../../../data/automations/useSyncUpdateAutomation';
import { useDialogRequest } from '../../../../data/rest/useDialogRequest';
import { useKeptState } from '../../../../data/settings/useKeptState';
import { EditConflictMessage } from '../../../../data/updates/EditConflictMessage';
import { isDeletedError } from '../../../../data/updates/saveMerged';
import { ButtonInlineText } from '../../../../kit/buttons/ButtonInlineText';
import { CloseButton } from '../../../../kit/buttons/CloseButton';
import { CtaButton } from '../../../../kit/buttons/CtaButton';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { LoadingLabel } from '../../../../kit/buttons/LoadingLabel';
import { useBackdropModalClose } from '../../../../kit/modals/BackdropModalContext';
import type { ScrollViewHandle } from '../../../../kit/scroll/ScrollView';
import { TooltipSmallInfo } from '../../../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../../../kit/utils/ignoreDoubleClick';
import { AutomationHeader } from '../AutomationHeader';
import { AutomationAction } from '../rows/AutomationAction';
import { AutomationTrigger, AutomationTriggerPrompt } from '../rows/AutomationTrigger';
import { PresetAction, PresetTrigger } from '../rows/presetRows';
import { ShadowScrollView } from '../ShadowScrollView';
import { AutomationText } from '../texts/AutomationText';
import { useIsPromptForm } from '../texts/useIsPromptForm';
import { AutomationExamples } from './AutomationExamples';
import './DetailsView.css';

interface DetailsViewProps {
  board: BoardRecord;
  /** Null for a new automation. */
  automation: BoardAutomation | null;
  isEditable: boolean;
  /** Omitted while there is no list to go back to. */
  onBack?: (() => void) | undefined;
  /** Called after a save, in a transition: the editor stays until the list has loaded again. */
  onBackToList: () => void;
  /** Called when it turns out that another member has deleted the automation. */
  onDeleted: () => void;
}

/** The editor of one automation. Without the permission to manage automations, it only shows the rows. */
export function DetailsView({
  board,
  automation,
  isEditable,
  onBack,
  onBackToList,
  onDeleted,
}: DetailsViewProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const close = useBackdropModalClose();
  const updateAutomation = useSyncUpdateAutomation();
  const [isReloading, startTransition] = useTransition();
  const { isBusy: isSaving, run } = useDialogRequest(() => {}, undefined, '_.boardAutomations.deleted');
  // Also covers the time after the request, while the transition waits for the list. With isSaving
  // alone, the save button would be enabled again before the editor goes away.
  const isBusy = isSaving || isReloading;
  // A missing automation isn't enough, because a user without the permission to edit has no use
  // for examples.
  const isNew = isEditable && !automation;
  const [hasExamples, setHasExamples] = useState(isNew);
  // A new automation has no lasting id yet, so its draft is kept under the board's id. Each board
  // thus has one unsaved new draft, apart from the drafts of its existing automations.
  const key = `automation ${automation?.id ?? board.id}`;
  const [draft, setDraft] = useKeptState(key, () => createDraft(automation), { boardId: board.id });
  /** The latest version that the user has seen. */
  const [base, setBase] = useKeptState(`${key} base`, automation, {
    // The base has to last as long as the draft that was made from it, even if it equals its
    // initial value. A kept draft beside a newer base would hide from the merge what has changed
    // in between.
    isChanged: () => true,
    boardId: board.id,
  });
  /** Another member's version that conflicts with the draft. */
  const [rival, setRival] = useState<BoardAutomation | null>(null);
  // The same for every attempt, so that a save whose response was lost isn't repeated as a second automation.
  const [id, setId] = useState(() => automation?.id ?? createGlobalModelId('uuid4'));
  const main = useRef<HTMLDivElement>(null);
  const { trigger, preset } = draft;

  // Rejects when the save fails, so it has to go through run, which also supplies the busy flag. A
  // conflict counts as handled: the promise resolves, but the editor stays open.
  const save = async () => {
    // A draft without a trigger ends here, before it is counted or sent.
    if (!trigger) return;
    if (!automation) {
      // Counts attempts rather than successes, since the outcome isn't known yet.
      analytics?.track('create_new_automation_tapped', {
        extra_str1: board.id,
        extra_str2: preset ? 'with_template' : 'without_template',
      });
    }
    // The conflict message belongs to the previous attempt.
    setRival(null);
    try {
      await updateAutomation({ boardId: board.id, automationId: id, base, draft });
    } catch (error) {
      // This branch doesn't return. The error goes on to the check below, which throws whatever
      // isn't a conflict, so that the dialog request learns of it too.
      if (isDeletedError(error)) {
        // The next attempt creates a new automation.
        setId(createGlobalModelId('uuid4'));
        // There is no saved version left to merge with, so the draft stands alone, as it does for
        // a new automation.
        setBase(null);
        onDeleted();
      }
      if (!isAutomationConflict(error)) throw error;
      // Draft and base have to move together. Say the draft was made from version 1 and another
      // member has saved version 2: the draft becomes the merge of both, and the base becomes 2.
      // The next save then compares with 2 and doesn't run into the same conflict again.
      setDraft(fromMergeable(error.merged));
      setBase(error.current);
      // Nothing is sent again by itself. The user sees the rival version and decides whether to
      // save the merged draft.
      setRival(error.current);
      return;
    }
    // Reached only after a successful save, since a conflict returns above and other errors are
    // thrown.
    startTransition(onBackToList);
  };

  const chooseExample = (example: AutomationPreset) => {
    // The rows of the example must be in the DOM before the query below looks for them, and a
    // normal update would render too late. The query takes the first match in document order, so
    // an open slot wins over the save button, which comes after the rows.
    flushSync(() => setDraft(createPresetDraft(example)));
    // The user goes on with the first part that the example leaves open, or else saves it.
    main.current?.querySelector<HTMLElement>('.AutomationSlot, .CtaButton:enabled')?.focus();
  };

  // One element for two places: the editor's header holds it while the examples are hidden, and
  // the header of the examples while they show. Either way it ends up in the outer corner.
  const closeButton = close && <CloseButton onClick={close} />;
  return (
    <div className="DetailsView">
      <div ref={main} className="DetailsView__main">
        <AutomationHeader
          board={board}
          back={
            onBack && (
              <IconButton aria-label={formatMessage('_.buttons.back')} disabled={isBusy} onClick={onBack}>
                <ArrowLeft className="rtl-mirror-icon" aria-hidden />
              </IconButton>
            )
          }
        >
          {isNew && (
            <ButtonInlineText onClick={() => setHasExamples(!hasExamples)}>
              <FormattedMessage
                id={hasExamples ? '_.boardAutomations.hide-examples' : '_.boardAutomations.show-examples'}
              />
            </ButtonInlineText>
          )}
          {!hasExamples && closeButton}
        </AutomationHeader>
        {/* A change during the save would be lost when the list appears. */}
        <Rows
          boardId={board.id}
          draft={draft}
          setDraft={setDraft}
          isEditable={isEditable}
          isLocked={isBusy}
        />
        {rival && <EditConflictMessage changes={<AutomationText boardId={board.id} automation={rival} />} />}
        {isEditable && (
          <footer className="DetailsView__foot">
            {preset && (
              <TooltipSmallInfo text={formatMessage('_.buttons.discard')}>
                <IconButton
                  aria-label={formatMessage('_.buttons.discard')}
                  disabled={isBusy}
                  onClick={() => setDraft(EMPTY_DRAFT)}
                >
                  <Trash2 aria-hidden />
                </IconButton>
              </TooltipSmallInfo>
            )}
            <CtaButton disabled={isBusy || !canSaveDraft(draft)} onClick={() => void run(save)}>
              {isBusy ? (
                <LoadingLabel size="medium">{formatMessage('_.buttons.save')}</LoadingLabel>
              ) : (
                formatMessage('_.buttons.save')
              )}
            </CtaButton>
          </footer>
        )}
      </div>
      {hasExamples && (
        <AutomationExamples disabled={isBusy} onChoose={chooseExample}>
          {closeButton}
        </AutomationExamples>
      )}
    </div>
  );
}

interface RowsProps {
  boardId: string;
  draft: AutomationDraft;
  /**
   * Takes an updater instead of a finished draft, so that changes made before the next render
   * build on each other.
   */
  setDraft: (change: (draft: AutomationDraft) => AutomationDraft) => void;
  isEditable: boolean;
  isLocked: boolean;
}

/**
 * Renders the draft in one of two layouts. A preset dictates the number and the types of its rows,
 * while in a free draft the user adds, changes and removes actions.
 */
function Rows({ boardId, draft, setDraft, isEditable, isLocked }: RowsProps) {
  const { formatMessage } = useI18n();
  const isPromptForm = useIsPromptForm();
  const scroller = useRef<ScrollViewHandle>(null);
  const { trigger, actions, preset } = draft;
  // Three actions start with "then", "and" and "and".
  const getStartWord = (index: number) => formatMessage(index === 0 ? '_.then' : '_.and');
  const triggerProps = {
    boardId,
    trigger,
    onChange: (next: typeof trigger) => setDraft((current) => changeTrigger(current, next)),
  };

  // The keys contain the preset's text, so another example mounts new rows instead of inheriting
  // the state of the old ones. Within a preset, the types have to differ for the keys to be
  // unique. Actions belong to the types by index, and a type without an action yet gets null.
  if (preset) {
    return (
      <ShadowScrollView ref={scroller}>
        <div className="DetailsView__rows" inert={isLocked}>
          <PresetTrigger key={preset.text} {...triggerProps} triggerType={preset.triggerType} />
          {preset.actionTypes.map((type, index) => (
            <PresetAction
              key={`${preset.text} ${type}`}
              type={type}
              startWord={getStartWord(index)}
              boardId={boardId}
              action={actions[index] ?? null}
              onChange={(action) => setDraft((current) => changeAction(current, index, action))}
            />
          ))}
        </div>
      </ShadowScrollView>
    );
  }

  /** Renders at once, so that the changed row can be scrolled to. */
  const changeAndScroll = (change: (current: AutomationDraft) => AutomationDraft) => {
    flushSync(() => setDraft(change));
    // Both callers touch the last row, so the bottom is where the change shows.
    void scroller.current?.scrollToBottom();
  };
  const addAction = () => {
    // The text of the new row appears under the pointer, and would be selected.
    ignoreDoubleClick();
    // Null stands for an empty row. It also makes canAdd false, so the add button goes away until
    // the row is filled.
    changeAndScroll((current) => ({ ...current, actions: [...current.actions, null] }));
    // The add button that had the focus is gone.
    const slots = scroller.current?.element?.querySelectorAll<HTMLElement>('.AutomationSlot--empty') ?? [];
    // The new row comes last in the document, so its slot is the right one even if the trigger or
    // an earlier action is still empty.
    [...slots].at(-1)?.focus();
  };
  const handleChange = (index: number, action: BoardAutomationAction | null) => {
    const change = (current: AutomationDraft) => changeAction(current, index, action);
    // Filling the empty last row can bring back the add button below it, which should be in view.
    // With the actions [A, null], a change at index 1 scrolls down, while a change of A at index 0
    // leaves the scroll position alone.
    if (index === actions.length - 1 && !actions[index]) changeAndScroll(change);
    else setDraft(change);
  };
  // A row with an action gets these options plus the kind of its own action, which could otherwise
  // be missing from its menu. An empty row gets them as they are.
  const freeOptions = getFreeOptions(draft);
  // Without actions, at(-1) is undefined, so the placeholder row has to be filled before another
  // one can be added.
  const canAdd = isEditable && !!actions.at(-1) && Object.values(freeOptions).includes(true);
  const TriggerRow = isPromptForm ? AutomationTriggerPrompt : AutomationTrigger;
  // A draft without actions still shows one empty row. Its null is made up for the display and
  // isn't part of the draft.
  return (
    <ShadowScrollView ref={scroller}>
      <div className="DetailsView__rows" inert={isLocked}>
        <TriggerRow {...triggerProps} disabled={!isEditable} />
        {(actions.length > 0 ? actions : [null]).map((action, index) => (
          <AutomationAction
            // biome-ignore lint/suspicious/noArrayIndexKey: a row keeps its menu open while its action changes
            key={index}
            startWord={isPromptForm ? undefined : getStartWord(index)}
            boardId={boardId}
            action={action}
            options={action ? { ...freeOptions, [toActionOption(action)]: true } : freeOptions}
            onChange={(next) => handleChange(index, next)}
            onDelete={
              isEditable
                ? () => setDraft((current) => ({ ...current, actions: withoutIndex(current.actions, index) }))
                : undefined
            }
            disabled={!isEditable}
          />
        ))}
        {canAdd && (
          <TooltipSmallInfo text={formatMessage('_.boardAutomations.add-action')}>
            <IconButton
              className="DetailsView__add"
              data-follows-menu
              aria-label={formatMessage('_.boardAutomations.add-action')}
              onClick={addAction}
            >
              <Plus aria-hidden />
            </IconButton>
          </TooltipSmallInfo>
        )}
      </div>
    </ShadowScrollView>
  );
}
