import { useContext, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { CARD_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { CARD_DRAFT_USS_KEY } from '../../../../model/config/storageKeys';
import { useUserSessionStorage } from '../../../data/settings/useUserSessionStorageValue';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { BoardAndSectionPickerMenu } from '../../moveToList/BoardAndSectionPickerMenu';
import { OnboardingTourContext } from '../../onboardingTour/OnboardingTourContext';
import { removeQuerySlice } from '../../smartType/dates/querySlice';
import { WitPlugin } from '../../smartType/dates/WitPlugin';
import { type DateDetection, getWitQuery, hasTime } from '../../smartType/dates/witQuery';
import type { SmartTypeTextFieldHandle } from '../../smartType/SmartTypeTextField';
import type { SmartTypeBar } from '../SmartTypeMulticolumn';
import { SmartTypeMulticolumnField } from '../SmartTypeMulticolumnField';
import { AssigneeItem } from './AssigneeItem';
import { BoardItem } from './BoardItem';
import { DueDateItem, type NewCardDates, NO_DATES } from './DueDateItem';
import type { NewCardInput, NewCardLines } from './NewCardInput';
import { TagsItem } from './TagsItem';
import { useLateCardDate } from './useLateCardDate';

interface SmartTypeCardFieldProps {
  bar: SmartTypeBar;
  fixedSectionId: string | null;
  initialAssignees: readonly string[];
  onAdd: (card: NewCardInput) => void;
  onAddMultiline: (input: NewCardLines) => void;
}

/** Everything chosen for the next card besides its text. */
interface Draft {
  readonly sectionId: string | null;
  readonly dates: NewCardDates;
  /** The detected date that set `dates`. Null when they were picked manually. */
  readonly meta: DateDetection | null;
  /** The last query for which date detection has completed. */
  readonly completedQuery: string | null;
  readonly tags: readonly string[];
  /** Null means the bar's `initialAssignees`. */
  readonly assignees: readonly string[] | null;
}

const EMPTY_DRAFT: Draft = {
  sectionId: null,
  dates: NO_DATES,
  meta: null,
  completedQuery: null,
  tags: [],
  assignees: null,
};

/** What the user has asked to add: the typed text as one card, or a card for each pasted line. */
type Submission = { readonly text: string } | { readonly lines: readonly string[] };

/** The field of `AddCard`, with date detection and the card's toolbar buttons. */
export function SmartTypeCardField({
  bar,
  fixedSectionId,
  initialAssignees,
  onAdd,
  onAddMultiline,
}: SmartTypeCardFieldProps) {
  const field = useRef<HTMLDivElement>(null);
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const [draft, setDraft] = useState(EMPTY_DRAFT);
  const [ignoredQuery, setIgnoredQuery] = useState<string | null>(null);
  /** Set while the section picker is open. `submission` is added once a section has been chosen. */
  const [picker, setPicker] = useState<{ submission?: Submission } | null>(null);
  // The guided tour asks only for a name, and its overlay would cover the dialogs of the toolbar.
  const { userSessionStorage: storage } = useUserSessionStorage();
  const hasTools = !useContext(OnboardingTourContext)?.isOpen;
  const detectLate = useLateCardDate();
  // The chosen section can be archived by another member while the user is typing.
  const section = useSyncQueryModelById('section', fixedSectionId ?? draft.sectionId);
  const { dates, meta, tags } = draft;
  const assignees = draft.assignees ?? initialAssignees;

  const choose = (choice: Partial<Draft>) => setDraft((last) => ({ ...last, ...choice }));
  const returnFocus = () => editor.current?.focus();
  const changeDates = (picked: NewCardDates) => {
    if (meta) setIgnoredQuery(meta.querySlice);
    choose({ dates: picked.dueDate ? picked : NO_DATES, meta: null });
  };
  const handleDetection = (found: DateDetection | null) => {
    if (found)
      choose({
        dates: { ...NO_DATES, dueDate: { date: found.timestamp, hasTime: hasTime(found) } },
        meta: found,
      });
    else setDraft((last) => (last.meta ? { ...last, dates: NO_DATES, meta: null } : last));
  };

  /** Returns the name of the new card. */
  const addCard = (text: string, sectionId: string): string => {
    const id = createGlobalModelId('uuid4');
    // The date may have been detected while the section picker was open, and be all there is to the text.
    const name = removeQuerySlice(text, meta) || text.trim();
    const recurrence = sectionId === section?.id ? dates.recurrence : null;
    onAdd({ ...dates, id, name, sectionId, recurrence, tags, assignees });
    const isPickedManually = dates.dueDate !== null && meta === null;
    if (!isPickedManually && draft.completedQuery !== getWitQuery(text))
      detectLate({ id, text, ignoredQuery, earlier: meta });
    return name;
  };
  const add = (submission: Submission, sectionId: string) => {
    if ('lines' in submission) onAddMultiline({ lines: submission.lines, sectionId });
    const added = 'lines' in submission ? submission.lines.length : addCard(submission.text, sectionId);
    editor.current?.clear(added);
    setDraft(EMPTY_DRAFT);
    bar.onDeactivate();
  };
  const submit = (submission: Submission) => {
    // A column's section may have left the store. If it was archived, the card is found with it in the archive.
    const sectionId = fixedSectionId ?? section?.id;
    if (sectionId !== undefined) return add(submission, sectionId);
    setPicker({ submission });
    // The field may be closing, and there is no section to add the card to.
    if ('text' in submission) storage.setString(CARD_DRAFT_USS_KEY, submission.text);
  };
  const takeEarlyInput = () => {
    const typed = bar.takeEarlyInput();
    const kept = fixedSectionId === null && storage.getString(CARD_DRAFT_USS_KEY);
    return typed.length === 0 && kept ? [kept] : typed;
  };
  const closePicker = () => {
    // An open dialog traps the focus, so it has to be closed before the editor can be focused.
    flushSync(() => setPicker(null));
    returnFocus();
  };
  const pickSection = (sectionId: string, boardId: string) => {
    // A repeat rule names sections and tags of the board for which it was made.
    const recurrence = boardId === section?.boardId ? dates.recurrence : null;
    if (picker?.submission) add(picker.submission, sectionId);
    else choose({ sectionId, dates: { ...dates, recurrence } });
    closePicker();
  };

  return (
    <SmartTypeMulticolumnField
      ref={field}
      editorRef={editor}
      bar={{ ...bar, takeEarlyInput }}
      maxLength={CARD_TITLE_MAX_LENGTH}
      onChange={(text) => {
        if (!text && fixedSectionId === null) storage.setString(CARD_DRAFT_USS_KEY, '');
      }}
      onSubmit={(text) => removeQuerySlice(text, meta) && submit({ text })}
      onAddLines={hasTools ? (lines) => submit({ lines }) : undefined}
      toolbar={
        hasTools && (
          <>
            {fixedSectionId === null && (
              <BoardItem boardId={section?.boardId ?? null} onClick={() => setPicker({})} />
            )}
            <DueDateItem section={section} dates={dates} onChange={changeDates} onReturnFocus={returnFocus} />
            <AssigneeItem
              boardId={fixedSectionId && section ? section.boardId : null}
              assignees={assignees}
              onChange={(ids) => choose({ assignees: ids })}
              onReturnFocus={returnFocus}
            />
            {fixedSectionId && section && (
              <TagsItem
                boardId={section.boardId}
                tags={tags}
                onChange={(ids) => choose({ tags: ids })}
                onReturnFocus={returnFocus}
              />
            )}
          </>
        )
      }
    >
      <WitPlugin
        ignoredQuery={ignoredQuery}
        onTimeChange={handleDetection}
        onQueryComplete={(completedQuery) => choose({ completedQuery })}
        onNodeClick={() => changeDates(NO_DATES)}
      />
      <BackdropModal isVisible={picker !== null} fromRef={field} onClose={closePicker}>
        <BoardAndSectionPickerMenu onChange={pickSection} />
      </BackdropModal>
    </SmartTypeMulticolumnField>
  );
}
