import { clamp } from 'es-toolkit';
import { Minus, Plus } from 'lucide-react';
import {
  type ClipboardEvent,
  type KeyboardEvent,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { ContactSearchContext } from '../../../data/calendar/contacts/ContactSearchContext';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import { useSyncAllWorkspacesMembersByEmail } from '../../../data/workspaces/useSyncAllWorkspacesMembersByEmail';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { TextField, type TextFieldHandle } from '../../../kit/fields/TextField';
import { unwrapEmail } from '../../../kit/fields/unwrapEmail';
import { FixedHeightList } from '../../../kit/lists/FixedHeightList';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { classNames } from '../../../kit/utils/classNames';
import { preventDefault } from '../../../kit/utils/preventDefault';
import { AttendeeStatus } from './AttendeeStatus';
import {
  type ContactSuggestion,
  createAttendee,
  filterAttendees,
  getAttendeeCandidates,
  inviteRecipients,
  isSameEmail,
  toggleAttendee,
} from './attendees';
import './PeopleMenu.css';

/** In pixels. */
const ROW_HEIGHT = 48;

/** How long after the last keystroke the contacts are searched, in milliseconds. */
const SEARCH_DELAY = 300;

export interface PeopleMenuProps {
  /** The event's guests when the form was opened. */
  existingAttendees: readonly EventAttendee[];
  value: readonly EventAttendee[];
  onChange: (attendees: readonly EventAttendee[]) => void;
  contacts: readonly ContactSuggestion[];
  /** The lower-case address of the account that owns the calendar. */
  selfEmail: string | undefined;
  getImageUrl: (email: string) => string | null | undefined;
}

/** A list of people to invite, searched by name or address. It stays open, so that several can be chosen. */
export function PeopleMenu({
  existingAttendees,
  value,
  onChange,
  contacts,
  selfEmail,
  getImageUrl,
}: PeopleMenuProps) {
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(['email', 'name']);
  const { membersByEmail } = useSyncAllWorkspacesMembersByEmail();
  const list = useRef<HTMLDivElement>(null);
  const field = useRef<TextFieldHandle>(null);
  /** Whether the user has neither chosen anybody since typing nor pressed Escape. */
  const isPending = useRef(false);
  const [text, setText] = useState('');
  const [initialValue] = useState(value);
  /** The highlighted row. Without an address, it is the first one, whoever that is. */
  const [highlight, setHighlight] = useState<{ index: number; email?: string | undefined }>({ index: 0 });
  const found = useContactSearch(text);
  const candidates = useMemo(
    () =>
      getAttendeeCandidates({
        user: user ?? {},
        existing: [...existingAttendees, ...initialValue],
        members: membersByEmail.values(),
        contacts,
        found,
        selected: value,
        selfEmail,
      }),
    [user, existingAttendees, initialValue, value, membersByEmail, contacts, found, selfEmail],
  );
  const rows = useMemo(() => filterAttendees(candidates, text), [candidates, text]);
  // Contacts can arrive after the user has gone to a row.
  const highlightedIndex = rows.findIndex(({ email }) => email === highlight.email);
  const activeIndex = highlightedIndex === -1 ? highlight.index : highlightedIndex;
  const isUnknown = rows.length === 1 && !candidates.includes(rows[0] as EventAttendee);
  const isInvited = ({ email }: EventAttendee) =>
    value.some((attendee) => isSameEmail(attendee.email, email));

  const toggle = (attendee: EventAttendee) => {
    isPending.current = false;
    const next = toggleAttendee(value, attendee);
    if (next === value) return;
    onChange(next);
    if (isUnknown) setText('');
    // The text still lists the person, for a change of mind. The next letters search for somebody else.
    else field.current?.select();
  };
  const handlePaste = (event: ClipboardEvent) => {
    const next = inviteRecipients(value, event.clipboardData.getData('text/plain'), {
      candidates,
      selfEmail,
    });
    if (!next) return;
    event.preventDefault();
    onChange(next);
  };
  const activate = (index: number) => {
    setHighlight({ index, email: rows[index]?.email });
    const scroller = list.current;
    if (!scroller) return;
    const top = index * ROW_HEIGHT;
    scroller.scrollTop = clamp(scroller.scrollTop, top + ROW_HEIGHT - scroller.clientHeight, top);
  };
  const findTyped = () => rows.find(({ email }) => isSameEmail(email, unwrapEmail(text)));
  const invite = (attendee: EventAttendee) => {
    if (!isInvited(attendee)) toggle(attendee);
  };
  /** Whoever goes on to another field or to "Save" has typed a whole address to invite it. */
  const handleBlur = () => {
    // The focus also leaves for another window, perhaps to look up the rest of the address.
    const typed = isPending.current && document.hasFocus() && findTyped();
    if (typed) invite(typed);
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    // An input method uses the same keys to choose and accept a word.
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') isPending.current = false;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const active = rows[activeIndex];
    if (step) activate(clamp(activeIndex + step, 0, Math.max(rows.length - 1, 0)));
    else if (event.key === 'Enter' && active) toggle(active);
    else return;
    event.preventDefault();
  };

  const placeholder = formatMessage('_.calendar.modalFlow.inviteByEmail');
  const active = rows[activeIndex];
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the field
    <div className="PeopleMenu" onKeyDown={handleKeyDown}>
      <div className="PeopleMenu__search">
        <TextField
          ref={field}
          autoFocus
          privateInSessionReplay
          aria-label={placeholder}
          placeholder={placeholder}
          autoComplete="off"
          value={text}
          onChange={(next) => {
            // As in a mail program, the next address follows after a comma or semicolon.
            const isAddressEnd = isValidEmail(unwrapEmail(text)) && [`${text},`, `${text};`].includes(next);
            // While the address is the beginning of a known one, only that one is listed.
            if (isAddressEnd) invite(findTyped() ?? createAttendee(unwrapEmail(text), null));
            isPending.current = !isAddressEnd;
            setText(isAddressEnd ? '' : next);
            setHighlight({ index: 0 });
            list.current?.scrollTo({ top: 0 });
          }}
          onPaste={handlePaste}
          onBlur={handleBlur}
        />
      </div>
      <FixedHeightList
        ref={list}
        className="PeopleMenu__list"
        items={rows}
        rowHeight={ROW_HEIGHT}
        getKey={({ email }) => email}
        renderItem={(attendee) => (
          <PersonRow
            attendee={attendee}
            imageUrl={getImageUrl(attendee.email)}
            isActive={attendee === active}
            isInvited={isInvited(attendee)}
            onClick={() => {
              setHighlight({ index: rows.indexOf(attendee), email: attendee.email });
              toggle(attendee);
            }}
          />
        )}
      />
      <p className="u-visually-hidden" role="status">
        {active && (active.name || active.email)}
      </p>
    </div>
  );
}

interface PersonRowProps {
  attendee: EventAttendee;
  imageUrl: string | null | undefined;
  isActive: boolean;
  isInvited: boolean;
  onClick: () => void;
}

function PersonRow({ attendee, imageUrl, isActive, isInvited, onClick }: PersonRowProps) {
  const { formatMessage } = useI18n();
  const { name, email, isOrganizer, status } = attendee;
  const Mark = isInvited ? Minus : Plus;
  const address = isOrganizer ? `${email} (${formatMessage('_.calendar.role.organizer')})` : email;
  return (
    <button
      type="button"
      // The field handles the arrow keys and Enter.
      tabIndex={-1}
      className={classNames('PeopleMenu__person', isActive && 'PeopleMenu__person--isActive')}
      aria-pressed={isInvited}
      data-private="lipsum"
      onMouseDown={preventDefault}
      onClick={onClick}
    >
      <SharingAvatar
        name={name || email}
        imageUrl={imageUrl}
        size={SharingAvatarSize.ACTIVITY_UPDATE}
        includeTitle={false}
      />
      <span className="PeopleMenu__name">
        <bdi className="u-cut">{name || email}</bdi>
        <small className="u-cut">
          {isValidEmail(email) ? address : formatMessage('_.errors.invalid-email')}
        </small>
      </span>
      <AttendeeStatus status={status} />
      <Mark className="u-small-icon" aria-hidden />
    </button>
  );
}

/** Searches the contacts of the calendar's account while the user types. */
function useContactSearch(text: string): readonly ContactSuggestion[] {
  const search = useContext(ContactSearchContext);
  const [found, setFound] = useState<readonly ContactSuggestion[]>([]);
  useEffect(() => {
    const request = new AbortController();
    const { signal } = request;
    const timer = setTimeout(async () => {
      try {
        const results = await search(text, signal);
        if (!signal.aborted) setFound(results);
      } catch (error) {
        if (!signal.aborted) captureException(error);
      }
    }, SEARCH_DELAY);
    return () => {
      clearTimeout(timer);
      request.abort();
    };
  }, [search, text]);
  return found;
}
