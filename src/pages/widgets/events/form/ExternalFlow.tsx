/*
 * The form that creates or edits an event. `useEventForm` holds two versions, `initial` and
 * `payload`: the fields change `payload`, and comparing the two decides whether there is something
 * to save or to discard. Choices that affect other fields, such as guests, calendar and dates,
 * pass through the rules in `eventFormRules` first. Submitting hands the result to `onSave`, and
 * the owner then sets `loading` and closes the form. Responses to an invitation take their own
 * path: they are sent at once and then entered in both versions, so they never wait for Save.
 */
import { isEqual, pick } from 'es-toolkit';
import { Calendar, Check, Clipboard, Clock, MapPin, Users, Video } from 'lucide-react';
import { type FormEvent, type ReactNode, type Ref, useId, useMemo, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { GoogleContactsSearch } from '../../../data/calendar/contacts/GoogleContactsSearch';
import { setOwnResponse } from '../../../data/calendar/records/attendees';
import { findCalendar } from '../../../data/calendar/records/CalendarRecord';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { DynamicTextArea } from '../../../kit/fields/DynamicTextArea';
import { NotesTextArea } from '../../../kit/fields/NotesTextArea';
import { type ClosableFormHandle, DiscardConfirmation } from '../../../kit/modals/DiscardConfirmation';
import { Switch } from '../../../kit/toggles/Switch';
import { classNames } from '../../../kit/utils/classNames';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import { EventDatePicker } from '../dates/EventDatePicker';
import { type AllDayTimes, setEventAllDay, withoutHiddenTimes } from '../dates/eventTimes';
import type { ContactSuggestion } from '../people/attendees';
import { PeoplePicker } from '../people/PeoplePicker';
import { CalendarDot } from './CalendarDot';
import { CalendarPicker } from './CalendarPicker';
import { changeAttendees, changeCalendar, withRuleOfNewDay } from './eventFormRules';
import { FormButton } from './FormButton';
import { LocationPicker } from './LocationPicker';
import { MeetingSolutionPicker } from './MeetingSolutionPicker';
import './ExternalFlow.css';

/**
 * The buttons appear in this order.
 */
const ANSWERS = [
  [CalendarEventAttendeeStatus.ACCEPTED, '_.buttons.yes'],
  [CalendarEventAttendeeStatus.DECLINED, '_.buttons.no'],
  [CalendarEventAttendeeStatus.TENTATIVE, '_.buttons.maybe'],
] as const;

export interface ExternalFlowProps {
  ref?: Ref<ClosableFormHandle> | undefined;
  /** Only read when the form opens, except for the calendar, `recurrence` and `description`, which can arrive later. */
  initialValues: EventFormPayload;
  /**
   * In 'edit' the calendar can't be chosen here, and new dates leave the rule of the series as the
   * date picker gives it.
   */
  mode: 'create' | 'edit';
  /** Replaces the initial title, for a title that several forms share. */
  summary?: string | undefined;
  /**
   * Like `summary`, this is what the field shows first, while `initialValues.description` stays
   * the text that it is compared with.
   */
  description?: string | undefined;
  onSummaryChange?: ((text: string) => void) | undefined;
  onDescriptionChange?: ((text: string) => void) | undefined;
  /**
   * Called for changes in the date picker and for the all-day switch.
   */
  onTimesChange?: ((times: AllDayTimes) => void) | undefined;
  /** Wraps everything below the title. */
  renderContent?: ((content: ReactNode) => ReactNode) | undefined;
  /**
   * `recurrenceChanged` tells whether the rule differs from the one that was read, so that the
   * owner can treat a new rule differently from other changes.
   */
  onSave: (payload: EventFormPayload, change: { recurrenceChanged: boolean }) => void;
  onClose: () => void;
  /** The event's existing video meeting. */
  videoMeeting?: { readonly uri: string; readonly solutionName: string } | undefined;
  /** Set while the rule of the event's series is being read. */
  recurrenceLoading?: boolean | undefined;
  /** Set if that rule can't be shown. */
  recurrenceUnreadable?: boolean | undefined;
  /** Set while only the beginning of the description is known. */
  descriptionReadOnly?: boolean | undefined;
  /**
   * Only read when the answer buttons appear. They keep track of later responses themselves.
   */
  responseStatus?: CalendarEventAttendeeStatus | undefined;
  /** Whether the user has been asked to accept or decline. */
  responseRequest?: boolean | undefined;
  /** Resolves to whether the response was sent. */
  onResponseStatusChange?: ((status: CalendarEventAttendeeStatus) => Promise<boolean>) | undefined;
  autoFocus?: boolean | undefined;
  /**
   * For an event that the user may not edit. Unlike `loading`, it also makes the calendar and the
   * guests read-only.
   */
  disabled?: boolean | undefined;
  /** In minutes before the start. */
  reminderMinutes?: readonly number[] | undefined;
  /** Set while the event is being written. */
  loading?: boolean | undefined;
  contacts: readonly ContactSuggestion[];
}

/** The form of an event in one of the connected calendars. It stays open until its owner closes it. */
export function ExternalFlow({
  ref,
  initialValues,
  mode,
  summary = initialValues.summary,
  description = initialValues.description,
  onSummaryChange,
  onDescriptionChange,
  onTimesChange,
  renderContent = (content) => content,
  onSave,
  onClose,
  videoMeeting,
  recurrenceLoading = false,
  recurrenceUnreadable = false,
  descriptionReadOnly = false,
  responseStatus,
  responseRequest = false,
  onResponseStatusChange,
  autoFocus = true,
  disabled = false,
  reminderMinutes,
  loading = false,
  contacts,
}: ExternalFlowProps) {
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(['email', 'name']) ?? {};
  const { providerStates, calendars } = thirdPartyCalendarsApi.useProviders();
  const { initial, payload, setPayload, changeAllAttendees } = useEventForm(initialValues, {
    summary,
    description,
  });
  // Becomes true with the first change that the meeting picker reports and stays so.
  // `changeAttendees` receives it with each change of the guests.
  const [hasChosenMeeting, setHasChosenMeeting] = useState(false);

  const calendar = findCalendar(calendars, payload);
  const findAccount = (id: string | undefined) =>
    providerStates.find(({ record }) => record.id === id)?.record;
  const account = findAccount(calendar?.providerRecordId);
  const meetingSolutions = calendar?.meetingSolutions ?? [];
  // Looked up only while the form has no calendar. It stays undefined until the calendars are
  // loaded and `initialValues` names one of them.
  const defaultCalendar = payload.calendarId ? undefined : findCalendar(calendars, initialValues);
  if (defaultCalendar) {
    // The calendars were still loading when the form opened, and perhaps when guests were added.
    const { id: calendarId, providerRecordId } = defaultCalendar;
    // Setting state while rendering is fine here, because the payload then has a calendar id,
    // `defaultCalendar` is undefined in the next pass, and the block doesn't run again.
    const withCalendar = { ...payload, calendarId, providerRecordId };
    // Built from `defaultCalendar`, because `account` and `meetingSolutions` above still belong to
    // a payload without a calendar.
    const invitation = {
      account: findAccount(providerRecordId),
      user,
      meetingSolutions: defaultCalendar.meetingSolutions ?? [],
      hasChosenMeeting,
    };
    // Guests who were added before the calendar was known are added again, starting from an empty
    // list. With two such guests, `changeAttendees` sees a change from none to two and can apply
    // its rules with the account and the meeting solutions that were missing the first time.
    setPayload(
      payload.attendees.length === 0
        ? withCalendar
        : changeAttendees({ ...withCalendar, attendees: [] }, payload.attendees, invitation),
    );
  }
  // Merges into the latest payload, so that two changes before the next render don't undo each
  // other.
  const change = (fields: Partial<EventFormPayload>) => setPayload((current) => ({ ...current, ...fields }));

  const isLocked = disabled || loading;
  const result = withoutHiddenTimes(payload);
  // Both sides pass through `withoutHiddenTimes`, so a difference that it removes neither enables
  // Save nor leads to the question about discarding.
  const isModified = !isEqual(result, withoutHiddenTimes(initial));
  // A title of spaces counts as empty. While the event is being written this is false, so a second
  // submit does nothing, although the button itself isn't disabled then and shows the progress.
  const canSave = !isLocked && payload.summary.trim() !== '' && !!payload.calendarId && isModified;
  // Also runs for a submit by keyboard, so it checks `canSave` itself and doesn't rely on the
  // disabled button.
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault();
    // Forms in dialogs that the pickers open bubble here too.
    if (event.target !== event.currentTarget || !canSave) return;
    // `initial` takes over the rule of the series when it arrives, so reading it late doesn't
    // count as a change by the user.
    onSave(result, { recurrenceChanged: !isEqual(payload.recurrence, initial.recurrence) });
  };

  // Sends the response first and enters it in the list of guests only if that succeeded. Without a
  // callback the result is false.
  const respond = async (status: CalendarEventAttendeeStatus) => {
    const isSent = (await onResponseStatusChange?.(status)) === true;
    // The user's own entry is found by the name of the account, so without an account the list
    // stays as it is.
    if (isSent && account) changeAllAttendees((guests) => setOwnResponse(guests, account.name, status));
    return isSent;
  };

  // Created once, because it is shown either inside the contact search of a Google account or on
  // its own.
  const people = (
    <PeoplePicker
      existingAttendees={initial.attendees}
      value={payload.attendees}
      contacts={contacts}
      selfEmail={account?.name.toLowerCase()}
      readOnly={disabled}
      disabled={loading}
      onChange={(attendees) =>
        setPayload((current) =>
          changeAttendees(current, attendees, { account, user, meetingSolutions, hasChosenMeeting }),
        )
      }
    />
  );
  const titlePlaceholder = formatMessage('_.calendar.modalFlow.titlePlaceholder');

  return (
    <form className="ExternalFlow" noValidate onSubmit={handleSubmit}>
      <div className="ExternalFlow__title">
        <CalendarDot color={calendar?.color} />
        <DynamicTextArea
          disallowEnter
          theme="MINIMAL"
          dir="auto"
          className="ExternalFlow__titleField"
          autoFocus={autoFocus}
          aria-label={titlePlaceholder}
          placeholder={titlePlaceholder}
          value={payload.summary}
          disabled={disabled}
          // A disabled field would lose the focus, which the user needs if saving fails.
          readOnly={loading}
          onChange={(text) => {
            // The form keeps the text itself and also reports it, so it works without an owner
            // that stores it.
            change({ summary: text });
            onSummaryChange?.(text);
          }}
        />
      </div>
      {renderContent(
        <>
          <div className="ExternalFlow__body u-scroller-above-buttons">
            <FormRow icon={<Clock aria-hidden />}>
              <EventDatePicker
                value={payload}
                reminderMinutes={reminderMinutes}
                recurrenceLoading={recurrenceLoading}
                recurrenceUnreadable={recurrenceUnreadable}
                disabled={isLocked}
                onChange={({ startDateTime, endDateTime, isAllDay, recurrence }) => {
                  const dates = { startDateTime, endDateTime, isAllDay, recurrence };
                  // Only a new event has its rule adapted to a new day. The rule helper needs the
                  // payload from before the change to compare the dates.
                  change(mode === 'create' ? withRuleOfNewDay(payload, dates) : dates);
                  onTimesChange?.(dates);
                }}
              />
              <div className="ExternalFlow__line">
                <label className="ExternalFlow__allDay">
                  <FormattedMessage id="_.calendar.all-day" />
                  <Switch
                    size="small"
                    label={formatMessage('_.calendar.all-day')}
                    checked={payload.isAllDay}
                    disabled={isLocked}
                    onChange={(isAllDay) => {
                      const { startDateTime, endDateTime } = setEventAllDay(payload, isAllDay, Date.now());
                      // Has no `recurrence`, so switching to all day and back leaves the rule
                      // alone.
                      const times = { startDateTime, endDateTime, isAllDay };
                      change(times);
                      onTimesChange?.(times);
                    }}
                  />
                </label>
                <span>{getSystemTimeZone()}</span>
              </div>
            </FormRow>
            <FormRow icon={<MapPin aria-hidden />}>
              <LocationPicker
                value={payload.location}
                disabled={isLocked}
                onChange={(location) => change({ location })}
              />
            </FormRow>
            <FormRow icon={<Users aria-hidden />}>
              {account?.provider === 'google' ? (
                <GoogleContactsSearch record={account}>{people}</GoogleContactsSearch>
              ) : (
                people
              )}
            </FormRow>
            {videoMeeting ? (
              <FormRow icon={<Video aria-hidden />}>
                <FormButton onClick={() => openWebUrl(videoMeeting.uri)}>
                  <FormattedMessage id="_.calendar.join" /> {videoMeeting.solutionName}
                </FormButton>
              </FormRow>
            ) : (
              meetingSolutions.length > 0 && (
                <FormRow icon={<Video aria-hidden />}>
                  <MeetingSolutionPicker
                    resetOnNonMatchingValue
                    meetingSolutions={meetingSolutions}
                    value={payload.meetingSolution}
                    disabled={isLocked}
                    onChange={(meetingSolution) => {
                      // Set before the guests change again, so that `changeAttendees` knows about
                      // the choice.
                      setHasChosenMeeting(true);
                      change({ meetingSolution });
                    }}
                  />
                </FormRow>
              )
            )}
            <FormRow icon={<Calendar aria-hidden />}>
              <CalendarPicker
                value={payload}
                readOnly={disabled || mode === 'edit'}
                disabled={loading}
                onChange={(next) =>
                  setPayload((current) =>
                    changeCalendar(current, next, {
                      from: account,
                      to: findAccount(next.providerRecordId),
                      user,
                    }),
                  )
                }
              />
            </FormRow>
            <FormRow icon={<Clipboard aria-hidden />}>
              <NotesTextArea
                className="ExternalFlow__notes"
                placeholder={formatMessage('_.tasks.note.add.placeholder')}
                value={payload.description}
                disabled={isLocked}
                readOnly={descriptionReadOnly}
                onChange={(text) => {
                  change({ description: text });
                  onDescriptionChange?.(text);
                }}
              />
            </FormRow>
          </div>
          <footer className="ExternalFlow__footer">
            {responseRequest && <EventAnswer initialStatus={responseStatus} onChange={respond} />}
            <ButtonRounded
              submit
              className="ExternalFlow__save"
              disabled={!canSave && !loading}
              isLoading={loading}
            >
              <FormattedMessage id="_.buttons.save" />
            </ButtonRounded>
          </footer>
        </>,
      )}
      <DiscardConfirmation ref={ref} isModified={isModified} onClose={onClose} />
    </form>
  );
}

function FormRow({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <div className="ExternalFlow__row">
      {icon}
      <div>{children}</div>
    </div>
  );
}

type Attendees = EventFormPayload['attendees'];

/** Holds what the user types. A change of the event elsewhere doesn't touch it. */
function useEventForm(
  initialValues: EventFormPayload,
  texts: Pick<EventFormPayload, 'summary' | 'description'>,
) {
  // The values at the time of opening, which the payload is compared with. Later versions of the
  // event are ignored here, or a change made elsewhere would look like one by the user.
  const [opened, setOpened] = useState(initialValues);
  // The texts are laid over the payload but not over `opened`. If the event is called "Lunch" and
  // the kept text is "Late lunch", the form counts as modified from the start and can be saved.
  const [payload, setPayload] = useState({ ...initialValues, ...texts });
  // The last rule and description that came from outside, kept to notice when either of them
  // changes.
  const [known, setKnown] = useState(() => pick(initialValues, ['recurrence', 'description']));
  const { recurrence, description } = initialValues;
  // The rule is compared by content, since an equal one may be a new object on each render.
  // `setKnown` makes both sides equal, so the block runs once for each arrival.
  if (!isEqual(recurrence, known.recurrence) || description !== known.description) {
    // The rule of the series or the complete description has been read.
    setKnown({ recurrence, description });
    // Suppose "Bring" was known and "Bring shoes" arrives. A field that still says "Bring" gets
    // the complete text, while one that says "Bring a hat" keeps it. The rule has no such check: a
    // newly read one replaces the one in the form.
    setPayload({
      ...payload,
      ...(!isEqual(recurrence, known.recurrence) && { recurrence }),
      // The user may have typed it before a restart.
      ...(payload.description === known.description && { description }),
    });
  }
  const { calendarId, providerRecordId } = initialValues;
  // Later entries win: `known` replaces the rule and the description of `opened`. The calendar is
  // taken from the current `initialValues` only if the form opened without one, so that filling in
  // the default calendar doesn't count as a modification.
  const initial = useMemo(
    () => ({ ...opened, ...known, ...(!opened.calendarId && { calendarId, providerRecordId }) }),
    [opened, known, calendarId, providerRecordId],
  );
  /** For a change that has been saved already, so that the form doesn't count as modified. */
  const changeAllAttendees = (update: (attendees: Attendees) => Attendees) => {
    // The update runs on each list separately. Guests that were added but not saved stay in the
    // payload and still count as a modification.
    const apply = (values: EventFormPayload) => ({ ...values, attendees: update(values.attendees) });
    setOpened(apply);
    setPayload(apply);
  };
  return { initial, payload, setPayload, changeAllAttendees };
}

interface EventAnswerProps {
  initialStatus: CalendarEventAttendeeStatus | undefined;
  onChange: ExternalFlowProps['onResponseStatusChange'];
}

/** Accepts or declines an invitation. Each choice is sent immediately. */
function EventAnswer({ initialStatus, onChange }: EventAnswerProps) {
  const labelId = useId();
  const [current, setCurrent] = useState(initialStatus);
  // The last response that was sent successfully. It is a ref so that an answer that fails late
  // reads the newest value and not the one from its own render.
  const sent = useRef(initialStatus);
  const answer = async (status: CalendarEventAttendeeStatus) => {
    // Shows the choice before it is sent, so the button reacts immediately.
    setCurrent(status);
    // A failure only takes back its own choice. Suppose "yes" was sent, and the user presses "no"
    // and then "maybe". If "no" fails, "maybe" stays chosen; if "maybe" fails as well, the buttons
    // return to "yes".
    if (await onChange?.(status)) sent.current = status;
    else setCurrent((latest) => (latest === status ? sent.current : latest));
  };
  return (
    <fieldset className="ExternalFlow__answers" aria-labelledby={labelId}>
      <span id={labelId}>
        <FormattedMessage id="_.calendar.modalFlow.going" />
      </span>
      {ANSWERS.map(([status, text]) => {
        const isChosen = status === current;
        return (
          <ButtonRounded
            key={status}
            theme="flat"
            aria-pressed={isChosen}
            className={classNames('ExternalFlow__answer', isChosen && 'ExternalFlow__answer--isChosen')}
            onClick={() => {
              // Pressing the chosen answer again sends nothing, and an answer can't be withdrawn,
              // only replaced.
              if (!isChosen) void answer(status);
            }}
          >
            {isChosen && <Check className="u-small-icon" aria-hidden />}
            <FormattedMessage id={text} />
          </ButtonRounded>
        );
      })}
    </fieldset>
  );
}
