/*
 * Draws a row of member avatars up to a maximum, with optional bubbles for "unassigned" and for
 * the members left over, and one hover card that all of them share. A single `hovered` state holds
 * the key and the DOM element of the current item. Pointer, focus and click handlers set it, and
 * the card rendered at the end of the row is anchored to that element. Leaving an item only marks
 * the state as inactive, so the card stays mounted and asks for its own removal through `onClose`.
 * State that no longer fits the props is reset during rendering.
 */
import { UserRound } from 'lucide-react';
import { type CSSProperties, type FocusEvent, type MouseEvent, type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { FILTER_UNASSIGNED_SEARCH_PARAM_NAME as UNASSIGNED } from '../../data/filters/FilterState';
import { usePointerRest } from '../../kit/hooks/usePointerRest';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { AVATAR_PIXELS, SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { classNames } from '../../kit/utils/classNames';
import { getMemberName, type Person } from './memberSearch';
import { type HoveredAvatar, TeamMemberHoverCard } from './TeamMemberHoverCard';
import './TeamMemberAvatars.css';

export const MAX_MEMBERS_TO_PRESENT = 4;

/**
 * Shares the `key` field of `HoveredAvatar` with public user IDs and the "unassigned" key, so it
 * has to differ from all of them.
 */
const REMAINDER = 'remainder';

interface TeamMemberAvatarsProps {
  members: readonly Person[];
  /** Adds the button for leaving or removing a member to the hover cards. */
  board?: BoardRecord | null | undefined;
  /**
   * Suppresses the hover card. The avatars then include a title instead.
   */
  hoverDisabled?: boolean | undefined;
  tooltipOffset?: number | undefined;
  className?: string | undefined;
  itemClassName?: string | undefined;
  /**
   * Has no effect on one or two members, who are shown in full.
   */
  maxMembers?: number | undefined;
  /** Shows the name next to each avatar. */
  displayName?: boolean | undefined;
  /** Keyed by public user ID or "unassigned". While anyone is selected, the others are faded. */
  selectedMembers?: ReadonlyMap<string, boolean> | undefined;
  /**
   * Turns the items into buttons. It receives a public user ID or the "unassigned" key, and the
   * rows of the hover card call it too.
   */
  onAvatarClick?: ((id: string) => void) | undefined;
  showUnassigned?: boolean | undefined;
  size?: SharingAvatarSize | undefined;
}

/** A row of avatars, followed by the number of members that don't fit. */
export function TeamMemberAvatars({
  members,
  board,
  hoverDisabled = false,
  tooltipOffset,
  className,
  itemClassName,
  maxMembers = MAX_MEMBERS_TO_PRESENT,
  displayName = false,
  selectedMembers,
  onAvatarClick,
  showUnassigned = false,
  size = SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE,
}: TeamMemberAvatarsProps) {
  const { formatMessage } = useI18n();
  const [hovered, setHovered] = useState<HoveredAvatar | null>(null);
  // Setting state while rendering makes React render again at once, so an open card disappears
  // without an effect. It also undoes what the click and focus handlers set, as those stay
  // attached when hovering is disabled. The check of `hovered` ends the repetition.
  if (hoverDisabled && hovered) setHovered(null);
  const rest = usePointerRest();

  // A bubble for the second of two members would take as much room as their avatar.
  const shown = members.length > 2 ? members.slice(0, maxMembers) : members;
  // Six members with the default maximum of 4 give four avatars and a remainder of two, shown as
  // "+2". For one or two members this is empty, and no bubble appears.
  const remainder = members.slice(shown.length);
  const isSelected = (id: string) => selectedMembers?.get(id) === true;
  // For the "unassigned" key no member matches and the result is empty, which is why the check
  // below exempts that key.
  const hoveredMembers =
    hovered?.key === REMAINDER
      ? remainder
      : shown.filter(({ publicUserId }) => publicUserId === hovered?.key);
  // Without its avatar, the card would open in a corner of the window when the member is added again.
  if (hovered && hovered.key !== UNASSIGNED && hoveredMembers.length === 0) setHovered(null);
  // A map that holds nothing but `false` values doesn't count as a filter, so nobody is faded.
  const isFiltering = [...(selectedMembers?.values() ?? [])].includes(true);

  // `ids` are the members that an item stands for: one for an avatar, one or more for the
  // remainder bubble. The bubble is faded only if none of its members is selected.
  function renderItem(key: string, ids: readonly string[], content: ReactNode) {
    const showAt = (anchor: Element) => setHovered({ key, anchor, isActive: true });
    const show = ({ currentTarget }: MouseEvent | FocusEvent) => showAt(currentTarget);
    // The pointer may have reached another avatar before this runs. Comparing the key with the
    // latest state keeps a late call from deactivating that avatar's card.
    const hide = () => setHovered((last) => (last?.key === key ? { ...last, isActive: false } : last));
    // A remainder of exactly one member behaves like an avatar: clicking "+1" passes on that
    // member's ID, while "+2" opens the card with the list.
    const [onlyId] = ids.length === 1 ? ids : [];
    const props = {
      className: classNames(
        'TeamMemberAvatars__item',
        isFiltering && !ids.some(isSelected) && 'TeamMemberAvatars__item--faded',
        itemClassName,
      ),
      ...(!hoverDisabled && rest.createHandlers(showAt, hide)),
    };
    if (!onAvatarClick) {
      return (
        <span key={key} {...props}>
          {content}
        </span>
      );
    }
    // Only focus that the browser marks as visible opens the card, so that keyboard users get it
    // without hovering.
    return (
      <button
        key={key}
        type="button"
        {...props}
        aria-pressed={ids.some(isSelected)}
        onClick={onlyId === undefined ? show : () => onAvatarClick(onlyId)}
        onFocus={(event) => event.currentTarget.matches(':focus-visible') && show(event)}
        onBlur={hide}
      >
        {content}
      </button>
    );
  }

  // The sizes reach the stylesheet as custom properties, whose names `CSSProperties` doesn't know;
  // hence the cast.
  const [diameter, fontSize] = AVATAR_PIXELS[size];
  const style = { '--TeamMemberAvatars-size': `${diameter}px`, '--TeamMemberAvatars-font': `${fontSize}px` };
  return (
    <span className={classNames('TeamMemberAvatars', className)} style={style as CSSProperties}>
      {shown.map((member) =>
        renderItem(
          member.publicUserId,
          [member.publicUserId],
          <>
            <SharingAvatar
              name={getMemberName(member)}
              imageUrl={member.profilePicture}
              size={size}
              includeTitle={hoverDisabled}
            />
            {displayName && (
              <span className="u-cut" dir="auto" data-private="lipsum" aria-hidden>
                {getMemberName(member)}
              </span>
            )}
          </>,
        ),
      )}
      {showUnassigned &&
        renderItem(
          UNASSIGNED,
          [UNASSIGNED],
          <span className="TeamMemberAvatars__bubble" role="img" aria-label={formatMessage('_.unassigned')}>
            <UserRound className="u-small-icon" aria-hidden />
          </span>,
        )}
      {remainder.length > 0 &&
        renderItem(
          REMAINDER,
          remainder.map(({ publicUserId }) => publicUserId),
          <span
            className="TeamMemberAvatars__bubble"
            role="img"
            dir="ltr"
            aria-label={formatMessage('_.buttons.moreWithCount', { count: remainder.length })}
          >
            +{remainder.length}
          </span>,
        )}
      {hovered && (
        <TeamMemberHoverCard
          hovered={hovered}
          members={hoveredMembers}
          board={board}
          offset={tooltipOffset}
          isSelected={isSelected}
          onMemberClick={onAvatarClick}
          onClose={() => setHovered(null)}
        />
      )}
    </span>
  );
}
