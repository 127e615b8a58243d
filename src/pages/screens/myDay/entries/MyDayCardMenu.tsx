import { useState } from 'react';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncMoveCards } from '../../../data/cards/useSyncMoveCards';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { MoveSectionModal } from '../../../widgets/cardPane/fields/MoveSectionModal';
import { type CardDialog, CardDialogs } from '../../../widgets/cards/CardDialogs';
import { CardMenu } from '../../../widgets/cards/menu/CardMenu';
import type { MyDayRow } from './useMyDayRow';

type Dialog = CardDialog | 'section';

interface MyDayCardMenuProps {
  card: CardRecord;
  board: BoardRecord | null;
  row: MyDayRow;
}

/** The context menu of a card's row and the dialogs that it opens. */
export function MyDayCardMenu({ card, board, row }: MyDayCardMenuProps) {
  const analytics = useAnalytics();
  const { canEditCards, canArchiveCards } = useTeamBoardPermissions(board);
  /** Undefined until a dialog has been opened. */
  const [dialog, setDialog] = useState<Dialog | null>();
  const openCalendar = () => {
    analytics?.track('card_time_date_picker_tapped', { extra_str1: card.id });
    setDialog('dates');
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
          openAssign={() => setDialog('assign')}
          openTags={() => setDialog('tags')}
          openSection={() => setDialog('section')}
        />,
      )}
      {board && dialog !== undefined && (
        <Dialogs
          card={card}
          boardId={board.id}
          shown={canEditCards ? dialog : null}
          onClose={() => setDialog(null)}
        />
      )}
    </>
  );
}

interface DialogsProps {
  card: CardRecord;
  boardId: string;
  shown: Dialog | null;
  onClose: () => void;
}

function Dialogs({ card, boardId, shown, onClose }: DialogsProps) {
  const analytics = useAnalytics();
  const moveCards = useSyncMoveCards();
  const closeSections = (choice?: { sectionId: string }) => {
    onClose();
    if (!choice) return;
    moveCards([card.id], choice.sectionId);
    analytics?.track('card_section_changed', {
      extra_str1: card.id,
      extra_str2: 'myday_whats_next',
      extra_str3: choice.sectionId,
    });
  };
  return (
    <div hidden onPointerDown={preventParentDrag}>
      <CardDialogs card={card} boardId={boardId} isShown={(dialog) => shown === dialog} onClose={onClose} />
      <MoveSectionModal
        isVisible={shown === 'section'}
        initialSectionId={card.sectionId}
        onClose={closeSections}
      />
    </div>
  );
}
