/*
 * Shows a card's assignees as one button and places their picker next to it. `useAssigneesPopover`
 * supplies the members, the button's props and the popover, so the open state lives there and this
 * component decides only on looks and on whether there is a button.
 */
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { classNames } from '../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import { TeamMemberAvatars } from '../members/TeamMemberAvatars';
import { type AssigneesIndicatorProps, useAssigneesPopover } from './useAssigneesPopover';
import './CardIndicatorAssignees.css';

export interface CardIndicatorAssigneesProps extends AssigneesIndicatorProps {
  /** Adds an assign icon, which appears on hover if there are assignees. */
  withAssignButton?: boolean | undefined;
  maxMembers?: number | undefined;
  size?: SharingAvatarSize | undefined;
}

/** The avatars of a card's assignees. A click opens the assignee picker. */
export function CardIndicatorAssignees({
  withAssignButton = false,
  maxMembers,
  size = SharingAvatarSize.TASK_INDICATOR,
  ...props
}: CardIndicatorAssigneesProps) {
  const { members, label, buttonProps, popover } = useAssigneesPopover(props);
  // A card that can't be edited gets no icon, so without assignees it shows no button at all.
  const hasIcon = withAssignButton && props.isEditable;
  // The popover is a sibling of the button. Inside it, clicks in the picker would bubble to the
  // button's `onClick` and toggle the picker.
  return (
    <>
      {(members.length > 0 || hasIcon) && (
        <button
          {...buttonProps}
          type="button"
          className={classNames(
            'CardIndicatorAssignees',
            hasIcon && 'CardIndicatorAssignees--hasIcon',
            members.length === 0 && 'CardIndicatorAssignees--isEmpty',
            CARD_CLICK_IGNORE_CLASSNAME,
          )}
        >
          {label}
          {members.length > 0 && (
            <TeamMemberAvatars hoverDisabled members={members} maxMembers={maxMembers} size={size} />
          )}
        </button>
      )}
      {popover}
    </>
  );
}
