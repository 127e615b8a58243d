/*
 * Combines the text editor with a draft of everything else the next task needs, and hands both to
 * `onAdd` on Enter. The plugins and toolbar buttons write to the same draft, so a date or label
 * can come from the text or from a click. Submitting clears the editor and starts a new draft with
 * a new ID. If date detection has not finished for the submitted text, it continues in the
 * background for the old ID.
 */
import { union } from 'es-toolkit';
import { useRef, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { createOneTimeReminder } from '../../reminders/changeReminder';
import { CategoryPlugin } from '../../smartType/completion/CategoryPlugin';
import { CategoryNode, LabelNode } from '../../smartType/completion/CompletionNode';
import { LabelPlugin } from '../../smartType/completion/LabelPlugin';
import { findQuerySlice, removeQuerySlice } from '../../smartType/dates/querySlice';
import { WitPlugin } from '../../smartType/dates/WitPlugin';
import { type DateDetection, getWitQuery } from '../../smartType/dates/witQuery';
import type { SmartTypeTextFieldHandle } from '../../smartType/SmartTypeTextField';
import type { SmartTypeBar } from '../SmartTypeMulticolumn';
import { SmartTypeMulticolumnField } from '../SmartTypeMulticolumnField';
import { CategoryItem } from './CategoryItem';
import { LabelItem } from './LabelItem';
import type { NewTaskInput } from './NewTaskInput';
import { ReminderItem } from './ReminderItem';
import { useLateDateDetection } from './useLateDateDetection';

/**
 * Defined outside the component, so each render passes the same array.
 */
const NODES = [LabelNode, CategoryNode];

interface SmartTypeFieldProps {
  bar: SmartTypeBar;
  initialCategoryId: string | null;
  /** Whether the list and label buttons open the "/" and "#" popovers instead of their own dialogs. */
  bigToolbar: boolean;
  onAdd: (task: NewTaskInput) => void;
  onAddMultiline?: ((input: { lines: readonly string[] }) => void) | undefined;
}

/** Everything chosen for the next task besides its text. */
interface Draft {
  /**
   * Chosen before the task exists, so that a date detected after Enter can be matched to it.
   */
  readonly taskId: string;
  /** Null means the bar's `initialCategoryId`. */
  readonly categoryId: string | null;
  readonly labelIds: readonly string[];
  readonly reminder: TaskReminder | null;
  /** The detected date that set the reminder. Null when the reminder was picked manually. */
  readonly meta: DateDetection | null;
  /** The last query for which date detection has completed. */
  readonly completedQuery: string | null;
}

type Popover = 'label' | 'category';

const createDraft = (): Draft => ({
  taskId: createGlobalModelId(),
  categoryId: null,
  labelIds: [],
  reminder: null,
  meta: null,
  completedQuery: null,
});

/** The field of `AddTask`, with date detection, "#" and "/" completion, and the task's toolbar buttons. */
export function SmartTypeField({
  bar,
  initialCategoryId,
  bigToolbar,
  onAdd,
  onAddMultiline,
}: SmartTypeFieldProps) {
  const field = useRef<HTMLDivElement>(null);
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const [draft, setDraft] = useState(createDraft);
  // Kept outside the draft, so `reset` doesn't clear it and a rejected date stays rejected for the
  // following tasks.
  const [ignoredQuery, setIgnoredQuery] = useState<string | null>(null);
  const [popover, setPopover] = useState<Popover | null>(null);
  const detectLate = useLateDateDetection();
  const { taskId, labelIds, reminder, meta } = draft;
  // The chosen list can be archived on another device while the user is typing.
  const chosenList = useSyncQueryModelById('category', draft.categoryId);
  // A chosen list that is missing or deleted falls back to the bar's list. The draft keeps its ID,
  // so the choice counts again if the list returns.
  const categoryId = chosenList && !chosenList.isDeleted ? chosenList.id : initialCategoryId;

  // Merges into the latest draft instead of the rendered one, so that several changes before the
  // next render don't undo each other.
  const choose = (choice: Partial<Draft>) => setDraft((last) => ({ ...last, ...choice }));
  const changeLabelIds = (update: (ids: readonly string[]) => readonly string[]) =>
    setDraft((last) => ({ ...last, labelIds: update(last.labelIds) }));
  const returnFocus = () => editor.current?.focus();
  const reset = (added: string | number) => {
    editor.current?.clear(added);
    setDraft(createDraft());
  };

  // Removing or replacing a detected reminder also rejects its words, which then stay in the
  // title. With `meta` null, the reminder counts as picked manually and `submit` cuts nothing from
  // the text.
  const changeReminder = (picked: TaskReminder | null) => {
    if (meta) setIgnoredQuery(meta.querySlice);
    choose({ reminder: picked, meta: null });
  };
  const completeQuery = (completedQuery: string, hasDate: boolean) =>
    setDraft((last) => {
      // A reminder stays when its words are deleted, but not when they are no date any more, as after typing
      // "every Monday" behind "at 6pm".
      const isNoDate = !hasDate && last.meta && findQuerySlice(completedQuery, last.meta) !== null;
      return { ...last, completedQuery, ...(isNoDate && { reminder: null, meta: null }) };
    });
  // For "Dentist tomorrow 5pm", when only "tomorrow" has been detected so far, the title becomes
  // "Dentist 5pm". As `completedQuery` is not the query of the full text, late detection gets the
  // text as typed together with the earlier match. A manually picked reminder is never replaced
  // this way. Nothing is added or cleared when no title remains.
  const submit = (typed: string) => {
    const title = removeQuerySlice(typed, meta);
    if (!title) return;
    onAdd({ id: taskId, title, categoryId, labelIds, reminder });
    const isPickedManually = reminder !== null && meta === null;
    if (!isPickedManually && draft.completedQuery !== getWitQuery(typed)) {
      detectLate({ id: taskId, text: typed, ignoredQuery, earlier: meta });
    }
    // Comes last, because it replaces the draft whose ID and reminder were used above. The title
    // is passed on for the announcement.
    reset(title);
  };
  // Labels, list and reminder of the draft are not passed to the pasted lines, and `reset`
  // discards them.
  const addLines = (lines: readonly string[]) => {
    onAddMultiline?.({ lines });
    reset(lines.length);
  };

  const getPopoverProps = (name: Popover) => ({
    taskId,
    fromRef: field,
    isOpen: popover === name,
    // A popover can only close itself. If "label" reports closing after "category" has opened, the
    // state stays "category".
    onOpenChange: (isOpen: boolean) => setPopover((last) => (isOpen ? name : last === name ? null : last)),
  });
  // Without `onClick` the buttons open their own dialogs. With it, a second click on the same
  // button closes the popover.
  const getToolProps = (name: Popover) => ({
    isExpanded: popover === name,
    onClick: bigToolbar ? () => setPopover(popover === name ? null : name) : undefined,
    onReturnFocus: returnFocus,
  });

  return (
    <SmartTypeMulticolumnField
      ref={field}
      editorRef={editor}
      bar={bar}
      nodes={NODES}
      maxLength={TASK_TITLE_MAX_LENGTH}
      onSubmit={submit}
      onAddLines={onAddMultiline && addLines}
      onClosePopover={popover ? () => setPopover(null) : undefined}
      toolbar={
        <>
          <CategoryItem
            {...getToolProps('category')}
            categoryId={categoryId}
            initialCategoryId={initialCategoryId}
            onChange={(id) => choose({ categoryId: id })}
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
        </>
      }
    >
      <WitPlugin
        ignoredQuery={ignoredQuery}
        onTimeChange={(found) =>
          found && choose({ reminder: createOneTimeReminder(found.timestamp), meta: found })
        }
        onQueryComplete={completeQuery}
        onStartOver={() => setDraft((last) => (last.meta ? { ...last, reminder: null, meta: null } : last))}
      />
      <LabelPlugin
        {...getPopoverProps('label')}
        labelIds={labelIds}
        onLabelIdsChange={changeLabelIds}
        onAddNewLabel={(id) => changeLabelIds((ids) => union(ids, [id]))}
      />
      <CategoryPlugin
        {...getPopoverProps('category')}
        onAddNewCategory={(id) => choose({ categoryId: id })}
      />
    </SmartTypeMulticolumnField>
  );
}
