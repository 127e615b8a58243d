/*
 * Shows the time entries of a card in a modal, with their total and a form for adding one. The
 * outer component owns the closing: it remembers whether anything changed and asks the content's
 * discard confirmation before it resolves the modal. The content loads the timesheet from a
 * promise held in state, and a retry or a saved change replaces that promise, which starts the
 * effect again. Rows and the new entry report unsaved input to one shared hook, whose result
 * decides whether closing needs a confirmation.
 */
import { useAtomValue } from 'jotai';
import { type Ref, useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { boardSelectors } from '../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { LoadFailure } from '../../data/rest/LoadFailure';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { getTrackedSeconds } from '../../data/timeTracking/getTrackedSeconds';
import type { Timesheet } from '../../data/timeTracking/timeTrackerRequests';
import { useSyncCardTimesheet } from '../../data/timeTracking/useSyncCardTimesheet';
import { useNow } from '../../kit/hooks/useNow';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../kit/modals/DiscardConfirmation';
import type { ModalProps } from '../../kit/modals/openModal';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { DurationFormat } from './DurationFormat';
import { NewTimeEntry } from './NewTimeEntry';
import { TimeEntryRow } from './TimeEntryRow';
import { TICK_INTERVAL } from './TimeTrackerClock';
import { useUnsavedEntries } from './useUnsavedEntries';
import './EditTimesheetModal.css';

interface EditTimesheetModalProps extends ModalProps<{ changed: boolean }> {
  cardId: string;
  /** The element that the dialog opens from. */
  fromElement?: Element | null | undefined;
  /** The person whom new entries are for at first, instead of the user. */
  personId?: string | undefined;
  /** The first request for the card's timesheet, which the caller has already sent. */
  initialDataPromise: Promise<Timesheet>;
}

/** The time that was tracked on a card. Use with `openModal`, which resolves to whether an entry was changed. */
export function EditTimesheetModal({
  cardId,
  fromElement = null,
  personId,
  initialDataPromise,
  isVisible,
  onClose,
}: EditTimesheetModalProps) {
  const fromRef = useRef(fromElement);
  // A ref is enough because nothing on the screen depends on it. It is read only when the modal
  // closes, and it never goes back to false.
  const hasChanged = useRef(false);
  // Filled by the `DiscardConfirmation` inside the content, so it is null until the content has
  // mounted.
  const form = useRef<ClosableFormHandle>(null);
  // Closes without asking. The backdrop goes through `closeUnlessRefused` first, while the
  // confirmation calls this directly.
  const close = () => onClose({ changed: hasChanged.current });
  return (
    <BackdropCardModal
      preventPointerDown
      isVisible={isVisible}
      fromRef={fromRef}
      onClose={() => closeUnlessRefused(form.current, close)}
    >
      {() => (
        <TimesheetContent
          ref={form}
          cardId={cardId}
          personId={personId}
          initialDataPromise={initialDataPromise}
          onChange={() => {
            hasChanged.current = true;
          }}
          onClose={close}
        />
      )}
    </BackdropCardModal>
  );
}

interface TimesheetContentProps
  extends Pick<EditTimesheetModalProps, 'cardId' | 'personId' | 'initialDataPromise'> {
  /**
   * Passed on to `DiscardConfirmation`, which lets the modal around this content ask before
   * closing.
   */
  ref: Ref<ClosableFormHandle>;
  onChange: () => void;
  onClose: () => void;
}

function TimesheetContent({
  ref,
  cardId,
  personId,
  initialDataPromise,
  onChange,
  onClose,
}: TimesheetContentProps) {
  const cardBoardId = useAtomValue(boardSelectors.idByCardId(cardId));
  // The card may be archived or moved while the user enters a duration, which can still be saved then.
  const [boardId, setBoardId] = useState(cardBoardId);
  // Follows the card to another board, but keeps the last known board when the card no longer has
  // one. State is set during rendering here, so the comparison is needed to keep it from rendering
  // forever.
  if (cardBoardId && cardBoardId !== boardId) setBoardId(cardBoardId);
  const board = useSyncQueryModelById('board', boardId);
  const { canTrackTime, canManageTimeTrackers } = useTeamBoardPermissions(board);
  const fetchTimesheet = useSyncCardTimesheet();
  // The first promise comes from the caller, so mounting sends no second request for the same
  // data.
  const [request, setRequest] = useState(initialDataPromise);
  const [timesheet, setTimesheet] = useState<Timesheet | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const { hasUnsaved, onUnsavedChange } = useUnsavedEntries();

  // Only the latest request may change the state. If an entry is saved while an earlier load is
  // still running, the cleanup marks that load as outdated, and its late answer can't overwrite
  // the newer timesheet.
  useEffect(() => {
    let isCurrent = true;
    request.then(
      (loaded) => isCurrent && setTimesheet(loaded),
      () => isCurrent && setHasFailed(true),
    );
    return () => {
      isCurrent = false;
    };
  }, [request]);
  // The old timesheet stays in state, so a reload keeps showing the entries until the new ones
  // arrive. The spinner appears only if nothing has loaded yet. The failure must be reset here
  // because it takes precedence over a loaded timesheet.
  const load = () => {
    setHasFailed(false);
    setRequest(fetchTimesheet(cardId));
  };
  // The change is recorded before loading, so the modal reports it even if the reload fails or the
  // user closes the modal in the meantime.
  const reload = () => {
    onChange();
    load();
  };
  // Newest first. `toSorted` returns a copy, which leaves the array in the state untouched. Before
  // the first load the list is empty.
  const entries = timesheet?.trackers.toSorted((a, b) => b.startTime - a.startTime) ?? [];
  return (
    <CardModalContent>
      <CardModalContentHeader>
        <FormattedMessage id="CardEditPane.time-sheet" />
      </CardModalContentHeader>
      <div className="EditTimesheetModal">
        {hasFailed ? (
          <LoadFailure onRetry={load} />
        ) : !timesheet ? (
          <ListMessage>
            <LoadingSpinnerIcon />
          </ListMessage>
        ) : (
          <>
            {entries.length > 0 && (
              <>
                <ul className="EditTimesheetModal__entries">
                  {entries.map((entry) => (
                    <TimeEntryRow
                      key={entry.id}
                      entry={entry}
                      member={timesheet.userInfo[entry.publicUserId]}
                      canTrackTime={canTrackTime}
                      canManageTimeTrackers={canManageTimeTrackers}
                      onChange={reload}
                      onUnsavedChange={onUnsavedChange}
                    />
                  ))}
                </ul>
                <p className="EditTimesheetModal__total">
                  <FormattedMessage id="EditTimesheetModal.total" />
                  <Total entries={entries} />
                </p>
              </>
            )}
            {canTrackTime && board && (
              <NewTimeEntry
                cardId={cardId}
                boardId={board.id}
                firstPersonId={personId}
                canChoosePerson={canManageTimeTrackers}
                isOpenAtFirst={entries.length === 0}
                onAdd={reload}
                onUnsavedChange={onUnsavedChange}
              />
            )}
          </>
        )}
      </div>
      <DiscardConfirmation ref={ref} isModified={hasUnsaved} onClose={onClose} />
    </CardModalContent>
  );
}

/**
 * A component of its own, so that the ticking clock renders only the total again and not the rows
 * and fields above and below it.
 */
function Total({ entries }: { entries: Timesheet['trackers'] }) {
  const now = useNow({ interval: TICK_INTERVAL });
  return <DurationFormat seconds={getTrackedSeconds(entries, now)} />;
}
