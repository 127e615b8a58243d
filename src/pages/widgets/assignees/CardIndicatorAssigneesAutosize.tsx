/*
 * Fits a row of assignees into a width that is measured or given. The members come from
 * `useAssigneesPopover`, already sorted; the first ones become avatars with a name tooltip, and
 * the rest are merged into a badge whose tooltip lists their names. Since the split is computed
 * while rendering, a new width or member list leads to a new split.
 */
import type { ReactNode } from 'react';
import { Badge } from '../../kit/indicators/Badge';
import { countFittingItems } from '../../kit/indicators/IndicatorTray';
import { useContainerWidth } from '../../kit/layout/useContainerWidth';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import { getMemberName } from '../members/memberSearch';
import { type AssigneesIndicatorProps, useAssigneesPopover } from './useAssigneesPopover';
import './CardIndicatorAssigneesAutosize.css';

interface CardIndicatorAssigneesAutosizeProps extends AssigneesIndicatorProps {
  /** The width in pixels, if it is known. */
  width?: number | undefined;
  /** The size of an avatar, in pixels. */
  size?: 16 | 24 | undefined;
  justify?: 'start' | 'center' | 'end' | undefined;
  /** The button's content while there are no assignees. Without it the button is hidden. */
  emptyContent?: ((state: { isAssigneeModalVisible: boolean }) => ReactNode) | undefined;
}

/** Shows as many assignees as fit into the width that the layout gives it, and the number of the others. */
export function CardIndicatorAssigneesAutosize({
  width,
  size = 24,
  justify = 'center',
  emptyContent,
  ...props
}: CardIndicatorAssigneesAutosizeProps) {
  const { members, label, buttonProps, popover } = useAssigneesPopover(props);
  // The measured element is the outer `div`, which is rendered even when the button is hidden, so
  // the width is available before the first assignee appears. Its minimum width leaves room for
  // one avatar.
  const { containerWidth, ref } = useContainerWidth(size, width);
  // All avatars count with the same width. At the default size, two assignees both show at 56
  // pixels; at 55 neither does, and a `+2` badge replaces them.
  const shown = countFittingItems(
    members.map(() => size),
    containerWidth,
    size,
  );
  // Empty when everybody fits, in which case there is no badge. Together with the avatars it
  // covers each member exactly once.
  const hidden = members.slice(shown);
  // Selects the avatar and the badge style together, so that they match in size.
  const isSmall = size === 16;
  return (
    <div ref={ref} className="CardIndicatorAssigneesAutosize" style={{ minInlineSize: size }}>
      {(members.length > 0 || emptyContent) && (
        <button
          {...buttonProps}
          type="button"
          className={`CardIndicatorAssigneesAutosize__button ${CARD_CLICK_IGNORE_CLASSNAME}`}
          style={{ justifyContent: justify }}
        >
          {label}
          {members.length === 0 && emptyContent?.({ isAssigneeModalVisible: buttonProps['aria-expanded'] })}
          {members.slice(0, shown).map((member) => (
            <TooltipSmallInfo key={member.publicUserId} as="span" text={getMemberName(member)}>
              <SharingAvatar
                name={getMemberName(member)}
                imageUrl={member.profilePicture}
                size={
                  isSmall
                    ? SharingAvatarSize.TASK_INDICATOR_COMPACT
                    : SharingAvatarSize.BOARD_TOOLBAR_BUTTON_SIZE
                }
              />
            </TooltipSmallInfo>
          ))}
          {hidden.length > 0 && (
            <TooltipSmallInfo as="span" text={hidden.map(getMemberName).join(', ')}>
              <Badge count={hidden.length} hasPlusSign theme={isSmall ? 'avatarMini' : 'avatar'} />
            </TooltipSmallInfo>
          )}
        </button>
      )}
      {popover}
    </div>
  );
}
