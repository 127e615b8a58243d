/*
 * Joins the text editor, its plugins and the tools below it into one field that produces new
 * tasks. The text lives in the editor and is mirrored in `text`, while the plugins and tools write
 * their choices into one shared `draft`. Enter brings both together in `submit`, which hands the
 * task to `onAdd` and then starts an empty draft. Several pasted lines replace the tools with an
 * offer to add them separately. The field never closes itself: clicks outside and Escape are only
 * reported through the callbacks.
 */
import { union } from 'es-toolkit';
import { Plus } from 'lucide-react';
import { type FocusEvent, type KeyboardEvent, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { usePasteMultiline } from '../../kit/fields/usePasteMultiline';
import { useOnInteractionOutside } from '../../kit/overlays/useOnInteractionOutside';
import { createOneTimeReminder } from '../reminders/changeReminder';
import { CategoryPlugin } from '../smartType/completion/CategoryPlugin';
import { LabelPlugin } from '../smartType/completion/LabelPlugin';
import { removeQuerySlice } from '../smartType/dates/querySlice';
import { WitPlugin } from '../smartType/dates/WitPlugin';
import { type DateDetection, getWitQuery } from '../smartType/dates/witQuery';
import { MaxLengthPlugin } from '../smartType/MaxLengthPlugin';
import { OnPastePlugin } from '../smartType/OnPastePlugin';
import { SmartTypeTextField, type SmartTypeTextFieldHandle } from '../smartType/SmartTypeTextField';
import { CategoryItem } from './CategoryItem';
import { LabelItem } from './LabelItem';
import type { NewTaskInput } from './NewTaskInput';
import { PastedLines } from './PastedLines';
import { ReminderItem } from './ReminderItem';
import { useLateDateDetection } from './useLateDateDetection';
import './SmartTypeField.css';

interface SmartTypeFieldProps {
  initialCategoryId: string | null;
  isToolbarVisible: boolean;
  /** The tools for list and labels open the popovers of "/" and "#" instead of dialogs. */
  bigToolbar: boolean;
  takeEarlyInput: () => readonly string[];
  /** There is something to add. */
  onActivate: () => void;
  /** The user went elsewhere and left a text behind, or nothing. */
  onDeactivate: () => void;
  /**
   * The user went elsewhere while the field held nothing but white space.
   */
  onDismiss: () => void;
  /** Escape in the empty field. */
  onLeave: () => void;
  onAdd: (task: NewTaskInput) => void;
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
}

/** What was chosen for the next task, beside its text. */
interface Draft {
  /**
   * Chosen before the task exists, so that the popovers, the reminder tool and a late date
   * detection can refer to the task that `onAdd` will hand over.
   */
  readonly taskId: string;
  /** None: the bar's own. */
  readonly categoryId: string | null;
  readonly labelIds: readonly string[];
  readonly reminder: TaskReminder | null;
  /** The words that set the reminder; none when it was picked by hand. */
  readonly meta: DateDetection | null;
  /** The last text that was looked through for a date. */
  readonly answeredQuery: string | null;
}

type Popover = 'label' | 'category';

/**
 * A function, not a constant, because every new draft asks for an id of its own.
 */
const createDraft = (): Draft => ({
  taskId: createGlobalModelId(),
  categoryId: null,
  labelIds: [],
  reminder: null,
  meta: null,
  answeredQuery: null,
});

/** The field of the quick-add bar, with its tools. */
export function SmartTypeField({
  initialCategoryId,
  isToolbarVisible,
  bigToolbar,
  takeEarlyInput,
  onActivate,
  onDeactivate,
  onDismiss,
  onLeave,
  onAdd,
  onAddMultiline,
}: SmartTypeFieldProps) {
  const { formatMessage } = useI18n();
  const field = useRef<HTMLDivElement>(null);
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const [text, setText] = useState('');
  // `createDraft` is passed uncalled, so React runs it for the initial state and not again on
  // later renders.
  const [draft, setDraft] = useState(createDraft);
  const [ignoredQuery, setIgnoredQuery] = useState<string | null>(null);
  // A single value, so the label and category popovers can't be open at the same time.
  const [popover, setPopover] = useState<Popover | null>(null);
  const [lines, startPaste, stopPaste] = usePasteMultiline(text);
  const detectLate = useLateDateDetection();
  const { taskId, labelIds, reminder, meta } = draft;
  const isMultiline = lines.length > 1;

  // Closes the popover in either case, then lets the trimmed text decide: "a" is kept through
  // `onDeactivate`, while two spaces count as empty and lead to `onDismiss`.
  const insideMarks = useOnInteractionOutside(() => {
    setPopover(null);
    if (text.trim()) onDeactivate();
    else onDismiss();
  });
  // Merges into the latest draft, not the one of this render, so that a date and an answered query
  // reported in quick succession don't overwrite each other.
  const choose = (choice: Partial<Draft>) => setDraft((last) => ({ ...last, ...choice }));
  const changeLabelIds = (update: (ids: readonly string[]) => readonly string[]) =>
    setDraft((last) => ({ ...last, labelIds: update(last.labelIds) }));
  const returnFocus = () => editor.current?.focus();
  const reset = () => {
    editor.current?.clear();
    setDraft(createDraft());
  };

  // An emptied field doesn't take the toolbar away again; only a non-empty text reports anything,
  // and only while the toolbar is hidden.
  const changeText = (next: string) => {
    setText(next);
    if (next && !isToolbarVisible) onActivate();
  };
  // Overrides a detected date. Its words are remembered as ignored, so that the detection can
  // leave them alone, and `meta` is dropped because they no longer explain the reminder. `picked`
  // is null when the reminder is removed.
  const changeReminder = (picked: TaskReminder | null) => {
    if (meta) setIgnoredQuery(meta.querySlice);
    choose({ reminder: picked, meta: null });
  };
  // Adds the task under the draft's id. When nothing remains after the date words are taken out,
  // it returns early and leaves text and draft as they are.
  const submit = (typed: string) => {
    const title = removeQuerySlice(typed, meta);
    if (!title) return;
    onAdd({ id: taskId, title, categoryId: draft.categoryId ?? initialCategoryId, labelIds, reminder });
    // A reminder without `meta` came from the tool. A removed reminder doesn't count as picked,
    // since `reminder` is null too; there `ignoredQuery` carries the user's decision on to the
    // late detection.
    const isPickedByHand = reminder !== null && meta === null;
    // Enter can come before the detection has answered for the final text. If the last answer was
    // for "Call Ada" and the query is now "Call Ada tomorrow", the two differ and the search goes
    // on for the task just added, found by its id.
    if (!isPickedByHand && draft.answeredQuery !== getWitQuery(typed)) {
      detectLate({ id: taskId, text: typed, ignoredQuery });
    }
    reset();
  };

  const getPopoverProps = (name: Popover) => ({
    taskId,
    fromRef: field,
    isOpen: popover === name,
    // A popover may only close itself. If "label" is open and "category" reports that it closed,
    // `last` stays "label"; if "category" reports that it opened, it takes over.
    onOpenChange: (isOpen: boolean) => setPopover((last) => (isOpen ? name : last === name ? null : last)),
  });
  // Without the big toolbar `onClick` is undefined, which leaves the tool to its own dialog. With
  // it, a second click on the same tool closes the popover.
  const getToolProps = (name: Popover) => ({
    isExpanded: popover === name,
    onClick: bigToolbar ? () => setPopover(popover === name ? null : name) : undefined,
    onReturnFocus: returnFocus,
  });
  // This handler replaces the `onFocus` spread from `insideMarks`, so it has to call that one
  // itself. Focus on the container moves on to the editor, but focus on a tool stays there.
  const handleFocus = (event: FocusEvent) => {
    insideMarks.onFocus(event);
    if (event.target === field.current) returnFocus();
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    // While an input method is composing, Escape belongs to the composition and must not close
    // anything.
    if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
    // The tools' dialogs are drawn elsewhere and close by themselves.
    if (!popover && !event.currentTarget.contains(event.target as Node)) return;
    // Stopped before the check below, so that an Escape already handled by a child doesn't reach
    // the surroundings of the field either.
    event.stopPropagation();
    if (event.defaultPrevented) return;
    // One Escape undoes one step: with a popover open it closes only that. With text in the field
    // and no popover, it changes nothing.
    if (popover) {
      setPopover(null);
      returnFocus();
    } else if (!text.trim()) onLeave();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it passes the focus on to the editor.
    <div
      {...insideMarks}
      ref={field}
      className="SmartTypeField"
      tabIndex={-1}
      onFocus={handleFocus}
      onKeyDown={handleKeyDown}
    >
      <div className="AddTask__line">
        <Plus className="AddTask__icon" aria-hidden />
        <SmartTypeTextField
          ref={editor}
          placeholder={formatMessage('SmartTypeNewTaskModal.buttons.addTask')}
          takeEarlyInput={takeEarlyInput}
          onChange={changeText}
          onSubmit={submit}
        >
          <MaxLengthPlugin maxLength={TASK_TITLE_MAX_LENGTH} />
          <OnPastePlugin onPaste={startPaste} />
          <WitPlugin
            ignoredQuery={ignoredQuery}
            onTimeChange={(found) =>
              found && choose({ reminder: createOneTimeReminder(found.timestamp), meta: found })
            }
            onAnswer={(answeredQuery) => choose({ answeredQuery })}
          />
          <LabelPlugin
            {...getPopoverProps('label')}
            labelIds={labelIds}
            onLabelIdsChange={changeLabelIds}
            onAddNewLabel={(id) => changeLabelIds((ids) => union(ids, [id]))}
          />
          <CategoryPlugin
            {...getPopoverProps('category')}
            onAddNewCategory={(categoryId) => choose({ categoryId })}
          />
        </SmartTypeTextField>
      </div>
      {isToolbarVisible && !isMultiline && (
        <div className="SmartTypeField__tools">
          <CategoryItem
            {...getToolProps('category')}
            categoryId={draft.categoryId ?? initialCategoryId}
            initialCategoryId={initialCategoryId}
            onChange={(categoryId) => choose({ categoryId })}
          />
          <ReminderItem
            taskId={taskId}
            reminder={reminder}
            onChange={changeReminder}
            onReturnFocus={returnFocus}
          />
          <LabelItem
            {...getToolProps('label')}
            labelIds={labelIds}
            onChange={(ids) => choose({ labelIds: ids })}
          />
        </div>
      )}
      {isMultiline && onAddMultiline && (
        <div className="SmartTypeField__tools">
          <PastedLines
            count={lines.length}
            onAdd={() => {
              // The click has moved the focus to a button that disappears with the offer, so the
              // focus goes back to the editor for the next task.
              onAddMultiline({ lines });
              reset();
              returnFocus();
            }}
            onClose={() => {
              // Declining touches neither the draft nor the editor's content.
              stopPaste();
              returnFocus();
            }}
          />
        </div>
      )}
    </div>
  );
}
