import { LightIcon } from '../../kit/icons/LightIcon';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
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
  const hasIcon = withAssignButton && props.isEditable;
  return (
    <>
      {(members.length > 0 || hasIcon) && (
        <button
          {...buttonProps}
          type="button"
          className={`CardIndicatorAssignees ${CARD_CLICK_IGNORE_CLASSNAME}`}
        >
          {label}
          {hasIcon && <LightIcon name="user-plus" className="CardIndicatorAssignees__icon u-small-icon" />}
          {members.length > 0 && (
            <TeamMemberAvatars hoverDisabled members={members} maxMembers={maxMembers} size={size} />
          )}
        </button>
      )}
      {popover}
    </>
  );
}
