/*
 * Draws one calendar card as a draggable bar with a preview that shows while the pointer rests on
 * it. The drag wrapper is outermost, then the preview, then the bar, and all of them get the same
 * card. A card can be mounted twice at once, in its day and in the popover, so the variant decides
 * the drag id, the tab index and whether the preview may show.
 */
import { memo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { classNames } from '../../../kit/utils/classNames';
import { useAssignedMembers } from '../../../widgets/assignees/useAssignedMembers';
import { CalendarDraggable } from '../../../widgets/boardCalendar/CalendarDraggable';
import { CardBar, type CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import { getMemberName } from '../../../widgets/members/memberSearch';
import { CardPreview } from './CardPreview';
import './CardItem.css';

interface CardItemProps {
  card: CardRecord;
  settings: CardBarSettings;
  isDragged: boolean;
  /**
   * Adds to settings.isEditable: either one alone is enough to stop dragging.
   */
  isDragDisabled?: boolean | undefined;
  /** "popover" is the list of all cards of a day, where a card is shown a second time. */
  variant?: 'cell' | 'popover' | undefined;
}

/** A card in a day of the month. */
export const CardItem = memo(function CardItem({
  card,
  settings,
  isDragged,
  isDragDisabled = false,
  variant = 'cell',
}: CardItemProps) {
  // The two copies of a card need different drag ids: a card with id "42" registers as "42" in its
  // cell and as "popover:42" in the list.
  const isInCell = variant === 'cell';
  return (
    <CalendarDraggable
      className={classNames('CardItem', isDragged && 'CardItem--isDragged')}
      card={card}
      dragId={isInCell ? card.id : `popover:${card.id}`}
      disabled={!settings.isEditable || isDragDisabled}
    >
      <CardPreview card={card} boardId={settings.boardId} isActive={isInCell && !isDragged}>
        <CardBar
          card={card}
          settings={settings}
          hasCheckbox
          tabIndex={isInCell ? -1 : undefined}
          end={card.owners.length > 0 && <FirstAssignee card={card} />}
        />
      </CardPreview>
    </CalendarDraggable>
  );
});

function FirstAssignee({ card }: { card: CardRecord }) {
  const [member] = useAssignedMembers(card.sectionId, card.owners).members;
  // The caller has checked that the card has owners, but the hook's list can still come back
  // without a first member, and then no avatar is drawn.
  if (!member) return null;
  return (
    <SharingAvatar
      name={getMemberName(member)}
      imageUrl={member.profilePicture}
      size={SharingAvatarSize.LIST_MEMBERS_BUTTON}
    />
  );
}
