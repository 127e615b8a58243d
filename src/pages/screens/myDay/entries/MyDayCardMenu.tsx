/*
 * Renders a card's context menu through the row, which owns the menu's state, pinning and hiding.
 * Dates, assignees and tags open in the card's own dialog, while moving to another section uses a
 * picker that is kept here, beside the menu, so that it doesn't depend on the menu's content
 * staying mounted.
 */
import { useState } from 'react';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncMoveCards } from '../../../data/cards/useSyncMoveCards';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { MoveSectionModal } from '../../../widgets/cardPane/fields/MoveSectionModal';
import { CardMenu } from '../../../widgets/cards/menu/CardMenu';
import { useOpenCardDialog } from '../../../widgets/cards/useOpenCardDialog';
import type { MyDayRow } from './useMyDayRow';

interface MyDayCardMenuProps {
  card: CardRecord;
  /**
   * Without a board there is no section picker, even after its menu item has been chosen.
   */
  board: BoardRecord | null;
  row: MyDayRow;
}

/** The context menu of a card's row and the dialogs that it opens. */
export function MyDayCardMenu({ card, board, row }: MyDayCardMenuProps) {
  const analytics = useAnalytics();
  const { canEditCards, canArchiveCards } = useTeamBoardPermissions(board);
  const openDialog = useOpenCardDialog(card.id);
  /** Undefined until the section picker has been opened. */
  const [isMoving, setIsMoving] = useState<boolean>();
  const openCalendar = () => {
    analytics?.track('card_time_date_picker_tapped', { extra_str1: card.id });
    openDialog('dates');
  };
  return (
    <>
      {row.menu.renderMenu(
        <CardMenu
          model={card}
          canUserEditCard={canEditCards}
          canUserArchiveCard={canArchiveCards}
          showMyDay={false}
          isPinned={row.isPinned}
          pinItem={row.togglePin}
          hideMenu={row.hideMenu}
          openActivity={() => row.list?.onSelect(card.id, true)}
          openCalendar={openCalendar}
          openAssign={() => openDialog('assign')}
          openTags={() => openDialog('tags')}
          openSection={() => setIsMoving(true)}
        />,
      )}
      {board && isMoving !== undefined && (
        <SectionPicker card={card} isVisible={canEditCards && isMoving} onClose={() => setIsMoving(false)} />
      )}
    </>
  );
}

interface SectionPickerProps {
  card: CardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/**
 * Moves the card and tracks the change once a section has been chosen.
 */
function SectionPicker({ card, isVisible, onClose }: SectionPickerProps) {
  const analytics = useAnalytics();
  const moveCards = useSyncMoveCards();
  // Runs for every way of closing. Without a choice the dialog was dismissed, so nothing is moved
  // or tracked.
  const close = (choice?: { sectionId: string }) => {
    onClose();
    if (!choice) return;
    moveCards([card.id], choice.sectionId);
    analytics?.track('card_section_changed', {
      extra_str1: card.id,
      extra_str2: 'myday_whats_next',
      extra_str3: choice.sectionId,
    });
  };
  // The wrapper shows nothing itself. React events bubble along the component tree, so it catches
  // pointer presses in the dialog before they can start a drag of the row around it.
  return (
    <div hidden onPointerDown={preventParentDrag}>
      <MoveSectionModal isVisible={isVisible} initialSectionId={card.sectionId} onClose={close} />
    </div>
  );
}
