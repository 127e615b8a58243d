/*
 * Draws a guest as a button with an avatar, a name and a response, and attaches a popover with the
 * full address and a copy button. The handlers for a resting pointer set one flag, from which the
 * popover takes its visibility. A click resets that flag before the parent hears of it. The guest
 * belongs to the parent, so removing one is only a request passed up through a callback.
 */
import { type KeyboardEvent, useRef, useState } from 'react';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import { CopyButton } from '../../../kit/buttons/copy/CopyButton';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { usePointerRest } from '../../../kit/hooks/usePointerRest';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import { AttendeeStatus } from './AttendeeStatus';
import './AttendeeChip.css';

interface AttendeeChipProps {
  attendee: EventAttendee;
  imageUrl: string | null | undefined;
  onClick: () => void;
  /** Called on Backspace and Delete. */
  onRemove: () => void;
}

/** One guest of an event. Resting on the chip shows the address. */
export function AttendeeChip({ attendee, imageUrl, onClick, onRemove }: AttendeeChipProps) {
  const copy = useCopyLink();
  // The popover is placed relative to this button.
  const chip = useRef<HTMLButtonElement>(null);
  const [isHovered, setIsHovered] = useState(false);
  const rest = usePointerRest();
  // An empty name falls back to the address too, which is why this isn't "??". The details then
  // show the address twice.
  const name = attendee.name || attendee.email;
  // Other keys pass through untouched, so Enter and Space still click the button.
  const removeByKey = (event: KeyboardEvent) => {
    if (event.key !== 'Backspace' && event.key !== 'Delete') return;
    event.preventDefault();
    onRemove();
  };
  // The popover is a sibling of the button, not a child. Otherwise its copy button would sit
  // inside another button, and a click on it would bubble up to the chip's own onClick.
  return (
    <>
      <button
        ref={chip}
        type="button"
        className="AttendeeChip"
        data-private="lipsum"
        onClick={() => {
          // The details would cover what the click opens.
          rest.cancel();
          // Details that are already showing close through this state. Cancelling the rest doesn't
          // change it here.
          setIsHovered(false);
          onClick();
        }}
        onKeyDown={removeByKey}
        {...rest.createHandlers(
          () => setIsHovered(true),
          () => setIsHovered(false),
        )}
      >
        <SharingAvatar
          name={name}
          imageUrl={imageUrl}
          size={SharingAvatarSize.ADD_TASK_MODAL}
          includeTitle={false}
        />
        <bdi className="u-cut" aria-hidden>
          {name}
        </bdi>
        <AttendeeStatus status={attendee.status} />
      </button>
      <Tooltip2
        from={chip}
        isVisible={isHovered}
        position="top"
        className="AttendeeChip__popover"
        offset={0}
        animationDelay={0}
        persistOnMouseOver
      >
        <div className="AttendeeChip__details" data-private="lipsum">
          <SharingAvatar
            name={name}
            imageUrl={imageUrl}
            size={SharingAvatarSize.TEAM_MEMBER_MANAGER}
            includeTitle={false}
          />
          <div>
            <bdi className="AttendeeChip__name">{name}</bdi>
            <bdi>{attendee.email}</bdi>
          </div>
          <CopyButton
            link={attendee.email}
            tooltipText={attendee.email}
            onClick={() => void copy(attendee.email, '_.email-copied')}
          />
        </div>
      </Tooltip2>
    </>
  );
}
