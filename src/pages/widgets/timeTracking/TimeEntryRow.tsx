/*
 * Renders a timesheet entry as a row that switches between showing its duration, editing it and
 * confirming its deletion. A `draft` of null means that the row isn't being edited; a number is
 * the edited duration in seconds. Saving and deleting both go through the same `send`, so a row
 * has at most one request under way, and `onChange` tells the owner of the list about the result.
 * Much of the remaining code keeps the keyboard focus in a useful place when the focused form or
 * the whole row disappears.
 */
import { Check, Trash2, X } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import type { Timesheet, TimeTracker } from '../../data/timeTracking/timeTrackerRequests';
import { useSyncCardTimeTrackerDelete } from '../../data/timeTracking/useSyncCardTimeTrackerDelete';
import { useSyncCardTimeTrackerEdit } from '../../data/timeTracking/useSyncCardTimeTrackerEdit';
import { IconButton } from '../../kit/buttons/IconButton';
import { listTabStops } from '../../kit/focus/tabStops';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { DurationFields } from './DurationFields';
import { DurationFormat } from './DurationFormat';
import { TimeTrackerClock } from './TimeTrackerClock';
import { useTimesheetRequest } from './useTimesheetRequest';
import { type OnUnsavedChange, useReportUnsaved } from './useUnsavedEntries';
import './TimeEntryRow.css';

interface TimeEntryRowProps {
  entry: TimeTracker;
  /** Undefined for a person who has left. */
  member: Timesheet['userInfo'][string] | undefined;
  /**
   * Decides whether users may change their own entries.
   */
  canTrackTime: boolean;
  /**
   * Decides whether users may change the entries of others. It doesn't extend to their own.
   */
  canManageTimeTrackers: boolean;
  /** Called when the entry has been changed or deleted. */
  onChange: () => void;
  /**
   * Needs a stable identity, because the effect in `useReportUnsaved` runs again whenever it
   * changes.
   */
  onUnsavedChange: OnUnsavedChange;
}

/** One entry of a timesheet. A click on its duration changes it. */
export function TimeEntryRow({
  entry,
  member,
  canTrackTime,
  canManageTimeTrackers,
  onChange,
  onUnsavedChange,
}: TimeEntryRowProps) {
  const { id, publicUserId, startTime, stopTime } = entry;
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const requestDelete = useSyncCardTimeTrackerDelete();
  const requestEdit = useSyncCardTimeTrackerEdit();
  const { send, isSending } = useTimesheetRequest(onChange);
  const row = useRef<HTMLLIElement>(null);
  // Set only while the duration is shown as a button, so it is null during editing.
  const button = useRef<HTMLButtonElement>(null);
  const [draft, setDraft] = useState<number | null>(null);
  // Where the focus goes after a deletion. It is a ref because changing it needn't render
  // anything.
  const next = useRef<HTMLElement>(undefined);
  const [isConfirming, setIsConfirming] = useState(false);

  // An entry that is still running is never editable, whatever the permissions.
  const isEditable = stopTime !== null && (publicUserId === userId ? canTrackTime : canManageTimeTrackers);
  // From milliseconds to seconds: a start of 1000 and a stop of 91000 give 90. A running entry
  // gives 0, which isn't shown, as the clock takes its place.
  const seconds = ((stopTime ?? startTime) - startTime) / 1000;
  // Opening the editor alone doesn't count as a change. With 90 seconds saved, a draft of 90 is
  // reported as saved and one of 120 as unsaved.
  useReportUnsaved(id, draft !== null && draft !== seconds, onUnsavedChange);
  const name = member?.name || member?.email || formatMessage('_.inactive-user');
  // An entry that runs past midnight is listed under the day on which it started.
  const day = formatDateAs(startTime, momentParams.dateShort);
  const endEditing = () => {
    // The form must be gone and the button in place before the next line. With an ordinary state
    // update, the focus would still be in the form and `button.current` would be null.
    flushSync(() => setDraft(null));
    // During the request, the user may have gone on to another entry.
    if (document.activeElement === document.body) button.current?.focus();
  };
  const save = async (event: FormEvent) => {
    // Otherwise the browser would submit the form itself and load a page.
    event.preventDefault();
    // A duration of 0 can't be saved.
    if (!draft) return;
    // An unchanged duration closes the form without a request. If the request fails, the draft
    // stays, so the user can try again.
    if (draft === seconds || (await send(() => requestEdit(id, draft)))) endEditing();
  };
  const askToRemove = () => {
    // The tab stops must be read now, because the row can no longer be located among them once it
    // has been deleted.
    const stops = listTabStops(row.current?.closest('[role="dialog"]') ?? document.body);
    // The next entry, or the button that adds one.
    next.current = stops[stops.findLastIndex((stop) => row.current?.contains(stop)) + 1];
    setIsConfirming(true);
  };
  const remove = async () => {
    setIsConfirming(false);
    // After a failure the row is still there and keeps the focus.
    if (!(await send(() => requestDelete(id)))) return;
    const { activeElement } = document;
    // Focus that the user has moved elsewhere during the request isn't taken away.
    if (activeElement === document.body || row.current?.contains(activeElement)) next.current?.focus();
  };
  const cancelWithEscape = (event: KeyboardEvent) => {
    // While text is being composed with an input method, Escape belongs to the composition and not
    // to the form.
    if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
    // The dialog stays open.
    event.preventDefault();
    event.stopPropagation();
    endEditing();
  };
  return (
    <li ref={row} className="TimeEntryRow">
      <span aria-hidden>
        <SharingAvatar
          name={name}
          imageUrl={member?.profilePicture}
          size={SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE}
        />
      </span>
      <span className="TimeEntryRow__name">
        <bdi className="u-cut" data-private="lipsum">
          {name}
        </bdi>
        <time className="TimeEntryRow__day">{day}</time>
      </span>
      {draft !== null ? (
        <form className="TimeEntryRow__form" onSubmit={save} onKeyDown={cancelWithEscape}>
          <DurationFields autoFocus seconds={draft} onChange={setDraft} />
          <IconButton
            type="submit"
            size="small"
            aria-label={formatMessage('_.buttons.save')}
            disabled={!draft || isSending}
          >
            <Check aria-hidden />
          </IconButton>
          <IconButton size="small" aria-label={formatMessage('_.buttons.cancel')} onClick={endEditing}>
            <X aria-hidden />
          </IconButton>
        </form>
      ) : stopTime === null ? (
        <span className="TimeEntryRow__duration--isFixed">
          <TimeTrackerClock size="inline" startTime={startTime} />
        </span>
      ) : isEditable ? (
        <>
          <button
            ref={button}
            type="button"
            className="TimeEntryRow__duration"
            onClick={() => setDraft(seconds)}
          >
            <DurationFormat seconds={seconds} />
          </button>
          <IconButton
            size="small"
            aria-label={`${formatMessage('_.buttons.delete')}: ${name}, ${day}`}
            // A disabled button would lose the focus.
            aria-busy={isSending}
            onClick={askToRemove}
          >
            <Trash2 aria-hidden />
          </IconButton>
          <ConfirmModal
            isVisible={isConfirming}
            headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
            mainElement={
              <>
                <bdi data-private="lipsum">{name}</bdi>, {day}: <DurationFormat seconds={seconds} />
              </>
            }
            declineElement={formatMessage('_.buttons.cancel')}
            acceptElement={formatMessage('_.buttons.delete')}
            onDecline={() => setIsConfirming(false)}
            onAccept={remove}
          />
        </>
      ) : (
        <span className="TimeEntryRow__duration--isFixed">
          <DurationFormat seconds={seconds} />
        </span>
      )}
    </li>
  );
}
