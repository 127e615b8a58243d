import type { ReferenceElement } from '@floating-ui/react-dom';
import { type RefObject, useRef } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncUpdateCardDates } from '../../data/cards/useSyncUpdateCardDates';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useNow2 } from '../../kit/hooks/useNow2';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useOutSideEvent } from '../../kit/overlays/useOutSideEvent';
import { AssigneesPopover } from '../assignees/AssigneesPopover';
import { CardAssigneeManagerModal } from '../assignees/CardAssigneeManagerModal';
import { useAssignCard } from '../assignees/useAssignCard';
import { TeamsTagsTooltipModal } from '../boardTags/TeamsTagsTooltipModal';
import { CardDueDateModal } from '../cardDates/CardDueDateModal';
import { useCardDates } from '../cardDates/useCardDates';
import { CardArchiveModal } from './CardArchiveModal';
import { CardMenu, type CardMenuProps } from './menu/CardMenu';

const MENU_CLOSING_EVENTS = ['pointerdown', 'wheel'] as const;

/** What a tile has open. */
export type CardPopup =
  | { readonly type: 'menu'; readonly anchor: ReferenceElement }
  | { readonly type: 'assignPopover' | 'assign' | 'tags' | 'dates' | 'archive' };

export interface CardPopupsProps
  extends Pick<CardMenuProps, 'openActivity' | 'updateChecked' | 'moveToTop' | 'duplicateCard'> {
  card: CardRecord;
  boardId: string;
  isEditable: boolean;
  popup: CardPopup | null;
  assignButton: RefObject<HTMLButtonElement | null>;
  menuButton: RefObject<HTMLButtonElement | null>;
  onPopupChange: (popup: CardPopup | null) => void;
}

/** The menu of a tile and the pickers that it opens. A tile loads and mounts this on first use. */
export function CardPopups({
  card,
  boardId,
  isEditable,
  popup,
  assignButton,
  menuButton,
  onPopupChange,
  ...actions
}: CardPopupsProps) {
  const analytics = useAnalytics();
  const { canArchiveCards } = useTeamBoardPermissions(useSyncQueryModelById('board', boardId));
  const now = useNow2();
  const dates = useCardDates(card);
  const updateDates = useSyncUpdateCardDates();
  const assign = useAssignCard(card.id);
  const close = () => onPopupChange(null);
  const getPopupProps = (type: CardPopup['type']) => ({
    isVisible: isEditable && popup?.type === type,
    onClose: close,
  });

  const menu = useRef<HTMLDivElement>(null);
  const anchor = popup?.type === 'menu' ? popup.anchor : null;
  useOutSideEvent(MENU_CLOSING_EVENTS, [menu, menuButton], anchor ? close : undefined);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close)];

  return (
    <>
      <DropdownMenu
        from={anchor}
        isVisible={anchor !== null}
        position="bottom-start"
        theme="modern"
        animationDelay={0}
        scrollbars
      >
        <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
          <div ref={menu}>
            <CardMenu
              {...actions}
              model={card}
              canUserEditCard={isEditable}
              canUserArchiveCard={canArchiveCards}
              hideMenu={close}
              openAssign={() => onPopupChange({ type: 'assign' })}
              openTags={() => onPopupChange({ type: 'tags' })}
              archiveCard={() => onPopupChange({ type: 'archive' })}
              openCalendar={() => {
                analytics?.track('card_time_date_picker_tapped', { extra_str1: card.id });
                onPopupChange({ type: 'dates' });
              }}
            />
          </div>
        </KeyboardShortcutsGlobalOverride>
      </DropdownMenu>
      <AssigneesPopover
        {...getPopupProps('assignPopover')}
        from={assignButton}
        boardId={boardId}
        owners={card.owners}
        onChange={assign}
      />
      <CardAssigneeManagerModal {...getPopupProps('assign')} boardId={boardId} card={card} />
      <TeamsTagsTooltipModal
        {...getPopupProps('tags')}
        boardId={boardId}
        card={card}
        isEditable={isEditable}
      />
      <CardArchiveModal {...getPopupProps('archive')} card={card} />
      <CardDueDateModal
        {...getPopupProps('dates')}
        {...dates}
        showDuration
        now={now}
        boardId={boardId}
        defaultSectionId={card.sectionId}
        onChange={(changed) => updateDates(card.id, changed)}
      />
    </>
  );
}
