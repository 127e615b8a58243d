/*
 * Edits a draft of a repeat rule in a menu with two tabs, the rule form and a calendar for the due
 * date. The draft lives in the recurrence state, which both tabs write to, and the parent hears
 * nothing until a footer button is pressed. Saving builds a rule from the draft, awaits the first
 * occurrence and then reports both together before closing. Removing the rule reports at once
 * without a request. Unmounting aborts a pending request, which silences both its result and its
 * error.
 */
import { useRef, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import { captureException } from '../../../../model/utils/captureException';
import { createRecurrenceEntry, skipPassedTime } from '../../../data/reminders/cardRecurrence';
import { getMinimumCustomTimestamp } from '../../../data/reminders/oneTimeReminder';
import { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { useSyncCalculateFirstOccurrence } from '../../../data/reminders/useSyncCalculateFirstOccurrence';
import { isHttpError } from '../../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { CardMenu } from '../../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../../kit/menus/cardMenu/CardMenuTab';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { EnterSubmits } from '../../reminders/EnterSubmits';
import { ReminderTimePicker } from '../../reminders/ReminderTimePicker';
import { useReminderFooter } from '../../reminders/useReminderFooter';
import { CardRecurrenceForm } from './CardRecurrenceForm';
import './CardRecurrenceModal.css';

/**
 * The same list serves as the footer's options and, while a save runs, as its disabled options, so
 * both buttons lock together.
 */
const BUTTONS_OPTIONS = ['DELETE', 'OK'];
const BAD_REQUEST = 400;

export interface CardRecurrenceModalProps {
  dueDate: CardDateValue | null;
  recurrence: CardRecurrence | null;
  boardId: string;
  /** The section in which the next cards are created, unless the rule names one. */
  defaultSectionId: string;
  onChange: (result: { dueDate: CardDateValue | null; recurrence: CardRecurrence | null }) => void;
  onClose: () => void;
}

/** Edits a card's repeat rule. "Set" asks the service for the first due date that fits the rule. */
export function CardRecurrenceModal({
  dueDate,
  recurrence,
  boardId,
  defaultSectionId,
  onChange,
  onClose,
}: CardRecurrenceModalProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const now = useNow2();
  const calculateFirstOccurrence = useSyncCalculateFirstOccurrence();
  // The props enter the draft as initial values, while save and removeRule read the props
  // themselves to learn what the card had before the edit.
  const state = useRecurrenceState({
    defaultSectionId,
    initialDueDate: dueDate,
    initialRecurrence: recurrence,
  });
  const [tab, setTab] = useState<'recurrence' | 'set-date'>('recurrence');
  // Zero stands for "nothing picked yet": the calendar then shows the minimum, and confirming
  // leaves the draft's due date as it is.
  const [pickedTime, setPickedTime] = useState(0);
  const [isSaving, setIsSaving] = useState(false);
  const request = useRef<AbortController>(null);
  // Closing the dialog during a save ends up here, so the request is cancelled instead of
  // reporting to a dialog that is gone.
  useUnmount(() => request.current?.abort());

  // Splits failures in two. A 400 response whose payload has a non-empty error string shows that
  // string as it is and is not captured. Everything else, including a 400 without such a string,
  // is captured and shown through the general request error message.
  const showFailure = (error: unknown) => {
    const refusal = isHttpError(error) && error.status === BAD_REQUEST ? error.payload?.error : undefined;
    if (typeof refusal === 'string' && refusal) return toasts.set(briefErrorNotification(refusal));
    captureException(error);
    const message = <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />;
    toasts.set(briefErrorNotification(message));
  };
  const save = async () => {
    // The service can answer before the second click of a double click, which would ask it again.
    ignoreDoubleClick();
    // An unedited rule keeps its time zone and the due date, which may have been moved for this occurrence only.
    if (dueDate && recurrence && !state.isEdited) {
      onClose();
      return;
    }
    request.current = new AbortController();
    // Taken out of the ref so that the checks below concern this request, whatever the ref holds
    // by then.
    const { signal } = request.current;
    setIsSaving(true);
    try {
      // The state uses other names for the type and the interval, so they are mapped after the
      // spread. The week start comes from the user's settings and is not part of the draft.
      const rule = createRecurrenceEntry({
        ...state,
        type: state.recurrenceType,
        repeatEvery: state.repeatInterval,
        isoWeekStartDay,
      });
      // Only a due date edited in this dialog goes through skipPassedTime. An untouched one is
      // sent as it stands, even when other parts of the rule were changed.
      const { firstOccurrence } = await calculateFirstOccurrence({
        dueDate: state.isDueDateEdited ? skipPassedTime(state.dueDate, rule.type) : state.dueDate,
        recurrence: rule,
        signal,
      });
      // The abort can come after the answer has arrived but before this line runs. Throwing here
      // skips onChange and onClose, and the catch below stays silent because the signal is
      // aborted.
      signal.throwIfAborted();
      onChange({ dueDate: firstOccurrence, recurrence: rule });
      onClose();
    } catch (error) {
      // An abort means the dialog was unmounted, so it is no failure to tell the user about.
      if (!signal.aborted) showFailure(error);
    } finally {
      // Runs after failures too, which unlocks the form and the footer for another try with the
      // draft intact.
      setIsSaving(false);
    }
  };
  // Clears the rule but hands back the due date from the props, so a date changed in the draft is
  // discarded. For a card without a rule the same button is labelled as cancel.
  const removeRule = () => {
    onChange({ dueDate, recurrence: null });
    onClose();
  };
  // While saving, the label is hidden only visually, so the button keeps its name for screen
  // readers next to the spinner.
  const renderButton = (option: string) => {
    if (option === 'DELETE') return formatMessage(recurrence ? '_.buttons.reset' : '_.buttons.cancel');
    return (
      <>
        {isSaving && <LoadingSpinnerIcon />}
        <span className={isSaving ? 'u-visually-hidden' : undefined}>{formatMessage('_.buttons.set')}</span>
      </>
    );
  };

  const minimum = getMinimumCustomTimestamp(now);
  // Cancel and the close button both come here. Resetting the picked time makes the calendar start
  // from the minimum again when it is next opened.
  const leaveCalendar = () => {
    setPickedTime(0);
    setTab('recurrence');
  };
  const calendarFooter = useReminderFooter({
    confirmText: '_.buttons.ok',
    onCancel: leaveCalendar,
    // The picked time stays set after confirming, so reopening the calendar shows it again. A date
    // chosen here has a time of day, hence hasTime.
    onSet() {
      if (pickedTime > 0) state.setDueDate({ date: pickedTime, hasTime: true });
      setTab('recurrence');
    },
  });

  return (
    <EnterSubmits>
      <CardMenu active={tab} theme="settings">
        <CardMenuTab label="recurrence">
          <CardMenuHeaderTab title={formatMessage('_.reminders.recurring')} />
          <CardMenuBodyTab
            render={() => (
              <CardRecurrenceForm
                state={state}
                boardId={boardId}
                disabled={isSaving}
                onPickDate={() => setTab('set-date')}
              />
            )}
          />
          <CardMenuButtonsBarFooterTab
            options={BUTTONS_OPTIONS}
            disabledOptions={isSaving ? BUTTONS_OPTIONS : []}
            renderButton={renderButton}
            onClick={(option) => (option === 'OK' ? void save() : removeRule())}
          />
        </CardMenuTab>
        <CardMenuTab label="set-date">
          <CardMenuHeaderTab
            title={<span className="u-visually-hidden">{formatMessage('_.tasks.dueDate')}</span>}
            accessory={<CloseButton size="small" onClick={leaveCalendar} />}
          />
          <CardMenuBodyTab
            className="CardRecurrenceModal__calendar"
            render={() => (
              <ReminderTimePicker
                minimum={minimum}
                timestamp={pickedTime || minimum}
                isoWeekStartDay={isoWeekStartDay}
                onChange={setPickedTime}
              />
            )}
          />
          <CardMenuButtonsBarFooterTab {...calendarFooter} submitId="set" />
        </CardMenuTab>
      </CardMenu>
    </EnterSubmits>
  );
}
