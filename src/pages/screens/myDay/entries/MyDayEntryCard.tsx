/*
 * Renders the row of a My Day entry that refers to a card on a board. The entry holds only the
 * card's id, so the card, its section, board and space are looked up one from another. MyDayEntry
 * draws the result, while status changes go through the object from useMyDayRow to the list, and
 * nothing here writes to the card. The indicators, follow-up, time tracker and menu come from a
 * module loaded on demand, and the row renders without them until it arrives.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { BareButton } from '../../../kit/buttons/BareButton';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { UnreadCountIndicator } from '../../../kit/indicators/UnreadCountIndicator';
import { useCanTrackTime } from '../../../widgets/timeTracking/useCanTrackTime';
import { MyDayCardBreadcrumbs } from '../MyDayBreadcrumbs';
import { MyDayEntry, type MyDayRowProps } from './MyDayEntry';
import { useMyDayRow } from './useMyDayRow';

const partsModule = new LazyModule(() => import('./cardParts'));

/** The row of a board's card. Checking it leaves the card unchecked, and asks whether to check that too. */
export function MyDayEntryCard(props: MyDayRowProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { referencedObjectId: id, isGhost = false } = props.model;
  // A missing record passes null on to the next lookup, so the board or space can be absent while
  // the card is there.
  const card = useSyncQueryModelById('card', id);
  const section = useSyncQueryModelById('section', card?.sectionId ?? null);
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  const { canEditCards } = useTeamBoardPermissions(board);
  const canTrackTime = useCanTrackTime(id);
  const row = useMyDayRow(props.model);
  const [isUsed, setIsUsed] = useState(false);
  // Opening the menu, approaching the row or becoming a ghost asks for the parts. `isUsed` is
  // never set back to false.
  const parts = useLazyModule(partsModule, row.menu.isOpen, isUsed || isGhost);
  // Must stay below the hooks, because React needs the same hook calls on each render, also when
  // the card is missing.
  if (!card) return null;

  const tabIndex = props.isTabStop ? undefined : -1;
  const count = card.unreadChatMentionCount;
  // False while the space is unknown. The follow-up is requested only if this holds, the entry is
  // being checked, the card is still unchecked and the user may edit cards.
  const hasCheckbox = !!space && space.showCheckboxForCards !== ShowCardCheckboxMode.Never;
  const open = (event: string, origin: string, showsActivity = false) => {
    analytics?.track(event, { extra_str1: id, extra_str2: origin });
    row.list?.onSelect(id, showsActivity);
  };
  // `!!` matters here: React would print a bare count of 0, but renders nothing for false.
  const badge = !!count && (
    <BareButton
      tabIndex={tabIndex}
      aria-label={formatMessage('AppSidebarBoards.unreadMentions', { count })}
      onClickOptions={{ stopPropagation: true }}
      onClick={() => open('card_activity_opened', 'myday_unread_indicator', true)}
    >
      <UnreadCountIndicator count={count} />
    </BareButton>
  );
  return (
    <>
      <MyDayEntry
        {...props}
        row={row}
        title={card.name}
        breadcrumbs={<MyDayCardBreadcrumbs sectionId={card.sectionId} tabIndex={tabIndex} />}
        isDoneOnBoard={card.isChecked}
        badge={badge}
        details={parts && <parts.MyDayEntryCardIndicators card={card} boardId={board?.id ?? null} />}
        followUp={
          isGhost && parts && board ? (
            <parts.MyDayCardFollowUp
              card={card}
              board={board}
              tabIndex={tabIndex}
              onClose={row.closeFollowUp}
            />
          ) : undefined
        }
        hasMenu
        button={
          canTrackTime &&
          (parts ? (
            <parts.TimeTrackerIndicator cardId={id} className="MyDayEntry__button" tabIndex={tabIndex} />
          ) : (
            <span className="MyDayEntry__buttonRoom" />
          ))
        }
        onApproach={() => setIsUsed(true)}
        onCheck={(checked) =>
          row.setChecked(checked, checked && !card.isChecked && canEditCards && hasCheckbox)
        }
        onOpen={() => open('card_opened', 'myday')}
        onFileDragOver={() => open('card_opened', 'myday_file_drag_over')}
      />
      {parts && <parts.MyDayCardMenu card={card} board={board} row={row} />}
    </>
  );
}
