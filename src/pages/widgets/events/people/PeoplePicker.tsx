/*
 * Shows the guests of an event as chips with a summary below, and opens a popover in which people
 * are invited or removed. The list belongs to the parent: the chips and the menu both pass a new
 * one to onChange, and the picker itself remembers only whether the menu is open. It also looks up
 * the pictures for both. Disabled and read-only each block removal by key and keep the menu
 * closed.
 */
import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { getAttendeeKey } from '../../../data/calendar/records/attendees';
import { useSyncAllWorkspacesMembersByEmail } from '../../../data/workspaces/useSyncAllWorkspacesMembersByEmail';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { AttendeeChip } from './AttendeeChip';
import { isSameEmail, sortAttendees, toggleAttendee } from './attendees';
import { GuestsSummary } from './GuestsSummary';
import { PeopleMenu, type PeopleMenuProps } from './PeopleMenu';
import './PeoplePicker.css';

/** The number of guests that are shown without a "+2" for the others. */
export const MAX_ITEMS = 9;

/**
 * The picker provides getImageUrl itself. The other props of the menu are passed on to it
 * unchanged.
 */
interface PeoplePickerProps extends Omit<PeopleMenuProps, 'getImageUrl'> {
  /** Hides the button that invites people. */
  readOnly?: boolean | undefined;
  /** Takes no input for the moment, for example while the event is saved. */
  disabled?: boolean | undefined;
}

/** Shows the guests of an event, and a menu that invites and removes people. */
export function PeoplePicker(props: PeoplePickerProps) {
  const { value, onChange, contacts, readOnly = false } = props;
  const disabled = readOnly || props.disabled === true;
  const { formatMessage } = useI18n();
  const { membersByEmail } = useSyncAllWorkspacesMembersByEmail();
  // Anchors the popover and receives the focus after a removal. It is null while the picker is
  // read-only, as the button isn't rendered then.
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Sorting makes a copy, so the parent's list keeps its own order.
  const sorted = sortAttendees(value);
  // Above the limit, one place goes to the item that counts the others. Nine guests give nine
  // chips, but ten give eight chips and "+2", so "+1" never appears.
  const shown = sorted.length > MAX_ITEMS ? sorted.slice(0, MAX_ITEMS - 1) : sorted;
  // The picture of a workspace member comes before that of a contact. A member without one falls
  // through to the contacts, and the result is undefined if they have none either.
  const getImageUrl = (email: string) =>
    membersByEmail.get(email.toLowerCase())?.profilePicture ??
    contacts.find((contact) => isSameEmail(contact.email, email))?.imageUrl;
  // While the picker is disabled, a click on a chip sets this to false, so that it can't make the
  // menu appear later, once input is possible again.
  const open = () => setIsOpen(!disabled);

  return (
    <div className="PeoplePicker">
      {shown.length > 0 && (
        <ul className="PeoplePicker__attendees">
          {shown.map((attendee) => (
            <li key={getAttendeeKey(attendee)}>
              <AttendeeChip
                attendee={attendee}
                imageUrl={getImageUrl(attendee.email)}
                onClick={open}
                onRemove={() => {
                  // The chips aren't disabled along with the button and still report their keys.
                  if (disabled) return;
                  // The guest comes from this very list, so toggling can only remove them.
                  onChange(toggleAttendee(value, attendee));
                  // The chip takes the focus with it.
                  button.current?.focus();
                  // The value is still the list from before the removal. A length of 1 means that
                  // the last guest has just gone, and the menu opens.
                  if (value.length === 1) open();
                }}
              />
            </li>
          ))}
          {sorted.length > shown.length && (
            <li className="PeoplePicker__more">+{sorted.length - shown.length}</li>
          )}
        </ul>
      )}
      <div className="PeoplePicker__line">
        {!readOnly && (
          <ButtonRounded
            ref={button}
            theme="flat"
            disabled={disabled}
            className="PeoplePicker__add"
            aria-expanded={isOpen}
            onClick={() => setIsOpen(!isOpen)}
          >
            <Plus className="u-small-icon" aria-hidden />
            <FormattedMessage id="_.calendar.modalFlow.addInvitees" />
          </ButtonRounded>
        )}
        <GuestsSummary attendees={value} />
      </div>
      <PickerPopover
        from={button}
        isVisible={isOpen && !disabled}
        offset={4}
        label={formatMessage('_.calendar.modalFlow.addInvitees')}
        onClose={() => setIsOpen(false)}
      >
        <PeopleMenu {...props} getImageUrl={getImageUrl} />
      </PickerPopover>
    </div>
  );
}
