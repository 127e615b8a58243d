/*
 * Shows a popover for the item that `TeamMemberAvatars` reports as hovered: a label, one member's
 * details or a list to pick from. The parent owns the hovered state and removes the card when
 * `onClose` is called. The card itself adds two reasons to stay visible after the pointer has left
 * the avatar: keyboard focus inside it and an open confirmation dialog.
 */
import { Check } from 'lucide-react';
import { type ReactNode, type SyntheticEvent, useMemo, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { FILTER_UNASSIGNED_SEARCH_PARAM_NAME } from '../../data/filters/FilterState';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { FixedHeightList } from '../../kit/lists/FixedHeightList';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { getMemberName, type Person } from './memberSearch';
import { RemoveMember } from './RemoveMember';
import { TeamMemberBox, TeamMemberBoxTheme } from './TeamMemberBox';
import './TeamMemberHoverCard.css';

/**
 * Tells the list how high each `MemberRow` is, so the two have to agree.
 */
const ROW_HEIGHT = 34;

export interface HoveredAvatar {
  /**
   * A public user ID, the "unassigned" key or the key of the remainder bubble.
   */
  readonly key: string;
  /**
   * The card is positioned from this element and may return the focus to it.
   */
  readonly anchor: Element;
  /** False once the pointer or the focus has left the avatar. */
  readonly isActive: boolean;
}

interface TeamMemberHoverCardProps {
  hovered: HoveredAvatar;
  /** The members that the hovered avatar or bubble stands for. */
  members: readonly Person[];
  board: BoardRecord | null | undefined;
  offset: number | undefined;
  isSelected: (id: string) => boolean;
  /**
   * Without it, there is no card for several members, since their rows would do nothing.
   */
  onMemberClick: ((id: string) => void) | undefined;
  onClose: () => void;
}

/**
 * React events bubble along the component tree, so a click in the card would otherwise reach the
 * click handlers of whatever surrounds the avatars.
 */
const stopPropagation = (event: SyntheticEvent) => event.stopPropagation();

/** The popover of `TeamMemberAvatars`: one member's details, or the list of the members that don't fit. */
export function TeamMemberHoverCard({
  hovered,
  members,
  board,
  offset,
  isSelected,
  onMemberClick,
  onClose,
}: TeamMemberHoverCardProps) {
  // Never set back to `false`: closing the dialog calls `onClose`, and the parent then drops the
  // card together with this state.
  const [isConfirming, setIsConfirming] = useState(false);
  // Stays `false` for focus that the browser doesn't mark as visible, as after most mouse clicks,
  // so that such focus doesn't hold the card open.
  const [hasKeyboardFocus, setHasKeyboardFocus] = useState(false);
  // The focused element disappears with the card, so the focus first goes back to the avatar. If
  // the card has no keyboard focus, the focus stays where it is.
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, () => {
    if (hasKeyboardFocus && hovered.anchor instanceof HTMLElement) hovered.anchor.focus();
    onClose();
  });
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);

  const [member] = members;
  const isUnassigned = hovered.key === FILTER_UNASSIGNED_SEARCH_PARAM_NAME;
  let content: ReactNode;
  // Has to come first, because "unassigned" arrives with an empty `members` and would otherwise
  // end in the last branch.
  if (isUnassigned) {
    content = (
      <div className="TeamMemberHoverCard__label">
        <FormattedMessage id="_.unassigned" />
      </div>
    );
  } else if (member && members.length === 1) {
    // Depends on the number of members, not on the key, so a remainder bubble of one shows that
    // member's details instead of a list with one row.
    content = (
      <div className="TeamMemberHoverCard__member">
        <TeamMemberBox member={member} theme={TeamMemberBoxTheme.TEAM_MEMBER_TOOLTIP} />
        {board && (
          <RemoveMember
            board={board}
            member={member}
            onModalOpen={() => setIsConfirming(true)}
            onModalClose={onClose}
          />
        )}
      </div>
    );
  } else if (member && onMemberClick) {
    content = (
      <FixedHeightList
        className="TeamMemberHoverCard__list"
        items={members}
        rowHeight={ROW_HEIGHT}
        getKey={({ publicUserId }) => publicUserId}
        renderItem={(listed) => (
          <MemberRow member={listed} isSelected={isSelected(listed.publicUserId)} onClick={onMemberClick} />
        )}
      />
    );
  } else {
    // Reached without members, or with several and no click handler.
    return null;
  }

  // `onLeave` is passed only once the avatar has been left. While it is active, leaving the card,
  // for instance back to the avatar, doesn't close it.
  return (
    <Tooltip2
      from={hovered.anchor}
      isVisible={hovered.isActive || isConfirming || hasKeyboardFocus}
      position={members.length > 1 ? 'bottom-start' : 'bottom'}
      offset={offset}
      theme={isUnassigned ? 'DARK' : undefined}
      persistOnMouseOver
      onLeave={hovered.isActive ? undefined : onClose}
    >
      <KeyboardShortcutsGlobal shortcuts={shortcuts}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: only handles events bubbling from the content */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation */}
        <div
          className="TeamMemberHoverCard"
          onClick={stopPropagation}
          onFocus={({ target }) => setHasKeyboardFocus(target.matches(':focus-visible'))}
          onBlur={() => setHasKeyboardFocus(false)}
        >
          {content}
        </div>
      </KeyboardShortcutsGlobal>
    </Tooltip2>
  );
}

interface MemberRowProps {
  member: Person;
  isSelected: boolean;
  onClick: (id: string) => void;
}

/**
 * The check mark is hidden from screen readers, so `aria-pressed` carries the same state for them.
 * The avatar has no title because the row already names the member.
 */
function MemberRow({ member, isSelected, onClick }: MemberRowProps) {
  const name = getMemberName(member);
  return (
    <button
      type="button"
      className="TeamMemberHoverCard__row"
      aria-label={name}
      aria-pressed={isSelected}
      onClick={() => onClick(member.publicUserId)}
    >
      <SharingAvatar
        name={name}
        imageUrl={member.profilePicture}
        size={SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE}
        includeTitle={false}
      />
      <span className="TeamMemberHoverCard__name u-cut" dir="auto" data-private="lipsum">
        {name}
      </span>
      {isSelected && <Check className="u-small-icon" aria-hidden />}
    </button>
  );
}
