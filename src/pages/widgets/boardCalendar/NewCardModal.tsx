import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { cardDueDateFromString, cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import { isCardNameValid } from '../../../model/cards/isCardNameValid';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCreateCard } from '../../data/cards/useSyncCreateCard';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { CardEditPane } from '../cardPane/CardEditPane';
import { CardBreadcrumbs } from '../cardPane/header/CardBreadcrumbs';
import './NewCardModal.css';

/** The values that a new card starts with. */
export interface NewCardDraft extends Pick<CardRecord, 'sectionId' | 'owners' | 'tags'> {
  readonly dueDate: Date;
}

interface NewCardModalProps {
  boardId: string;
  /** Null closes the dialog. */
  draft: NewCardDraft | null;
  /** Receives the new card, or nothing if the user left the title empty. */
  onClose: (card?: CardRecord) => void;
}

type Values = Pick<CardRecord, 'name' | 'note' | 'owners' | 'tags' | 'sectionId' | 'startDate' | 'dueDate'>;

/** The card pane for a card that doesn't exist yet. Closing the pane creates the card if it has a title. */
export function NewCardModal({ boardId, draft, onClose }: NewCardModalProps) {
  const analytics = useAnalytics();
  const createCard = useSyncCreateCard();
  const values = useRef<Values>(null);
  const close = useStableCallback(() => {
    // A note that is still being typed is reported on blur. The dialog returns the focus only if it has it.
    const focused = document.activeElement;
    if (focused instanceof HTMLElement && focused.closest('.NewCardModal')) {
      focused.blur();
      focused.focus({ preventScroll: true });
    }
    const name = values.current?.name.trim() ?? '';
    if (!values.current || !isCardNameValid(name)) return onClose();
    const card = createCard({ ...values.current, name });
    values.current = null;
    analytics?.track('added_card');
    onClose(card);
  });
  const leave = () => {
    if (values.current && isCardNameValid(values.current.name.trim())) close();
  };
  return (
    <BackdropModal isVisible={draft !== null} position="top" onClose={close}>
      {draft && (
        <NewCardPane
          boardId={boardId}
          draft={draft}
          onChange={(next) => {
            values.current = next;
          }}
          onClose={close}
          onLeave={leave}
        />
      )}
    </BackdropModal>
  );
}

interface NewCardPaneProps {
  boardId: string;
  draft: NewCardDraft;
  onChange: (values: Values) => void;
  onClose: () => void;
  /** Called when the pane goes away, even if the user hasn't closed it. */
  onLeave: () => void;
}

function NewCardPane({ boardId, draft, onChange, onClose, onLeave }: NewCardPaneProps) {
  const [values, setValues] = useState((): Values => {
    const { dueDate, ...fields } = draft;
    const day = cardRecordDueDateToString({ date: dueDate.getTime(), hasTime: false });
    return { ...fields, name: '', note: '', startDate: null, dueDate: day };
  });
  const latest = useRef(values);
  const change = (changes: Partial<Values>) => {
    latest.current = { ...latest.current, ...changes };
    setValues(latest.current);
    onChange(latest.current);
  };
  const { name, note, owners, tags, sectionId, startDate, dueDate } = values;

  // If another member archives the section meanwhile, the new card would be archived with it.
  const sections = useSyncSectionsByBoard(boardId);
  const remainingId = sections.some(({ id }) => id === sectionId) ? sectionId : sections[0]?.id;
  const moveTo = useStableCallback((id: string) => change({ sectionId: id }));
  useLayoutEffect(() => {
    if (remainingId !== undefined && remainingId !== sectionId) moveTo(remainingId);
  }, [remainingId, sectionId, moveTo]);

  const finishOnEnter = (event: KeyboardEvent) => {
    const isTitle = (event.target as Element).closest('.PaneTitle') !== null;
    if (event.key === 'Enter' && isTitle && !event.nativeEvent.isComposing && name.trim()) onClose();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: handles the Enter key of the title field.
    <div className="NewCardModal" onKeyDown={finishOnEnter}>
      <CardEditPane
        isEditable
        allowFullScreen={false}
        closeModal={onClose}
        titleAutofocus
        breadcrumbs={<CardBreadcrumbs boardId={boardId} sectionId={null} />}
        titleData={{ title: name, onChange: (text) => change({ name: text }) }}
        assigneeData={{ boardId, owners, onChange: (next) => change({ owners: next }) }}
        dueDateData={{
          startDate: startDate ? cardDueDateFromString(startDate) : null,
          dueDate: dueDate ? cardDueDateFromString(dueDate) : null,
          recurrence: null,
          userReminders: null,
          dueDateOnly: true,
          onChange: (dates) =>
            change({
              startDate: dates.startDate && cardRecordDueDateToString(dates.startDate),
              dueDate: dates.dueDate && cardRecordDueDateToString(dates.dueDate),
            }),
        }}
        moveSectionData={{ sectionId, onChange: (id) => change({ sectionId: id }) }}
        tagsData={{ boardId, selectedTags: tags, onChange: (next) => change({ tags: next }) }}
        noteData={{ note: note ?? '', setNote: (text) => change({ note: text }) }}
      />
      <LeaveObserver onLeave={onLeave} />
    </div>
  );
}

/** Its place after the pane makes the note field report its last text first. */
function LeaveObserver({ onLeave }: Pick<NewCardPaneProps, 'onLeave'>) {
  useSubmitOnLeave(onLeave);
  return null;
}
