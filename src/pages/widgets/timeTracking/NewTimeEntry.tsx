/*
 * Lets the user add a time entry to a card by choosing a day and a duration and, if permitted, a
 * person. It is either a button or an open form, and a successful request turns the form back into
 * the button. Submitting derives a start time from the day and the duration and sends it with an
 * entry ID that stays the same while the same input is retried. The duration lives here in
 * seconds, and 0 means that there is nothing to submit.
 */
import { endOfDay, isSameDay, set } from 'date-fns';
import { Plus } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { useSyncBoardSortedMembers } from '../../data/members/useSyncBoardSortedMembers';
import { useSyncCardTimeTrackerAdd } from '../../data/timeTracking/useSyncCardTimeTrackerAdd';
import { BareButton } from '../../kit/buttons/BareButton';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { useNow2 } from '../../kit/hooks/useNow2';
import { Select } from '../../kit/selects/Select';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { DayPickerPopover } from '../dayPicker/DayPickerPopover';
import { DurationFields } from './DurationFields';
import { useTimesheetRequest } from './useTimesheetRequest';
import { type OnUnsavedChange, useReportUnsaved } from './useUnsavedEntries';
import './NewTimeEntry.css';

interface NewTimeEntryProps {
  cardId: string;
  boardId: string;
  /** Otherwise the entry is the user's own. */
  canChoosePerson: boolean;
  /** The person who is chosen at first, instead of the user. */
  firstPersonId?: string | undefined;
  isOpenAtFirst: boolean;
  onAdd: () => void;
  onUnsavedChange: OnUnsavedChange;
}

/** The form for adding an entry to a timesheet, behind a button. */
export function NewTimeEntry({
  cardId,
  boardId,
  canChoosePerson,
  firstPersonId,
  isOpenAtFirst,
  onAdd,
  onUnsavedChange,
}: NewTimeEntryProps) {
  const { formatMessage } = useI18n();
  const userId = useAuthUserDetailsSelector(['id'])?.id ?? '';
  const { sortedBoardMembers } = useSyncBoardSortedMembers(boardId);
  const requestAdd = useSyncCardTimeTrackerAdd();
  const now = useNow2();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(isOpenAtFirst);
  // Someone who isn't among the board's members couldn't be shown in the selection, so such a
  // person is not preselected.
  const canAddForFirst =
    canChoosePerson && sortedBoardMembers.some(({ publicUserId }) => publicUserId === firstPersonId);
  // Only the first render sets the initial choice. Members or a `firstPersonId` that arrive later
  // don't change it.
  const [personId, setPersonId] = useState((canAddForFirst && firstPersonId) || userId);
  // Keeps the time of the first render, even if `now` moves on. A steady value matters because the
  // day is part of the comparison that recognizes a repeated entry.
  const [day, setDay] = useState(now);
  const [seconds, setSeconds] = useState(0);
  useReportUnsaved('new', isOpen && seconds > 0, onUnsavedChange);
  const lastAttempt = useRef({ values: '', entryId: '' });
  // The button exists only after the form is gone, so the closing must be rendered synchronously
  // before the button can take the focus. A focused field that is removed leaves the focus on the
  // body, which tells this case from a user who has moved elsewhere.
  const { send, isSending } = useTimesheetRequest(() => {
    flushSync(() => setIsOpen(false));
    // During the request, the user may have gone on to another entry.
    if (document.activeElement === document.body) button.current?.focus();
    setSeconds(0);
    // Forgets the stored entry, so that adding the same person, day and duration once more on
    // purpose gets a new ID.
    lastAttempt.current = { values: '', entryId: '' };
    onAdd();
  });

  const add = (event: FormEvent) => {
    event.preventDefault();
    // Pressing Enter in a field can submit again during a request, so the check can't be left to
    // the button.
    if (seconds === 0 || isSending) return;
    // If only the response was lost, sending the same entry again must not create a second one.
    const values = `${personId} ${day} ${seconds}`;
    // A new ID is made only when the person, day or duration differs from the last attempt. The
    // start time is not compared, since for today it moves with the clock and would make each
    // retry look like a new entry.
    if (values !== lastAttempt.current.values) lastAttempt.current = { values, entryId: crypto.randomUUID() };
    const { entryId } = lastAttempt.current;
    void send(() => requestAdd(cardId, personId, getStartTime(day, seconds), seconds, entryId));
  };
  if (!isOpen)
    return (
      <BareButton
        ref={button}
        className={`${getButtonLook('plain')} NewTimeEntry__open`}
        onClick={() => {
          ignoreDoubleClick();
          setIsOpen(true);
        }}
      >
        <Plus aria-hidden />
        {formatMessage('CardEditPane.time-sheet.add-manually')}
      </BareButton>
    );
  return (
    <form className="NewTimeEntry" onSubmit={add}>
      {canChoosePerson && (
        <Select
          aria-label={formatMessage('EditTimesheetModal.person')}
          options={sortedBoardMembers.map(({ publicUserId, name, email }) => ({
            value: publicUserId,
            label: name || email,
          }))}
          value={personId}
          onChange={setPersonId}
        />
      )}
      <DayField day={day} onChange={setDay} />
      <DurationFields autoFocus seconds={seconds} onChange={setSeconds} />
      <ButtonRounded submit size="small" isLoading={isSending} disabled={seconds === 0}>
        {formatMessage('_.buttons.add')}
      </ButtonRounded>
    </form>
  );
}

/** The service stores only when an entry began, so one that was added later ends now or in the evening. */
function getStartTime(day: number, seconds: number): number {
  // On another day the entry ends at 18:00, so 3 hours start at 15:00. With 20 hours the start
  // would fall on the day before, at 22:00, and the maximum below moves it to midnight of the
  // chosen day.
  const end = isSameDay(day, Date.now())
    ? Date.now()
    : set(endOfDay(day), { hours: 18, minutes: 0, seconds: 0 });
  return Math.max(Number(set(day, { hours: 0, minutes: 0, seconds: 0 })), Number(end) - seconds * 1000);
}

/**
 * A button that shows the chosen day and toggles the day picker. Its label includes the date
 * because `aria-label` replaces the visible text for screen readers.
 */
function DayField({ day, onChange }: { day: number; onChange: (day: number) => void }) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const label = formatMessage('EditTimesheetModal.day');
  const text = formatDateAs(day, momentParams.dateShort);
  return (
    <>
      <button
        ref={button}
        type="button"
        className={getButtonLook('quiet')}
        aria-label={`${label}: ${text}`}
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        {text}
      </button>
      <DayPickerPopover
        from={button}
        isVisible={isOpen}
        label={label}
        day={day}
        onChange={onChange}
        onClose={() => setIsOpen(false)}
      />
    </>
  );
}
