import type { ReferenceElement } from '@floating-ui/react-dom';
import { type RefObject, useRef } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useOutSideEvent } from '../../kit/overlays/useOutSideEvent';
import { AssigneesPopover } from '../assignees/AssigneesPopover';
import { useAssignCard } from '../assignees/useAssignCard';
import { CardArchiveModal } from './CardArchiveModal';
import { type CardDialog, CardDialogs } from './CardDialogs';
import { CardMenu, type CardMenuProps } from './menu/CardMenu';

const MENU_CLOSING_EVENTS = ['pointerdown', 'wheel'] as const;

/** What a tile has open. */
export type CardPopup =
  | { readonly type: 'menu'; readonly anchor: ReferenceElement }
  | { readonly type: CardDialog | 'assignPopover' | 'archive' };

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
  const assign = useAssignCard(card.id);
  const close = () => onPopupChange(null);
  const isShown = (type: CardPopup['type']) => isEditable && popup?.type === type;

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
        isVisible={isShown('assignPopover')}
        from={assignButton}
        boardId={boardId}
        owners={card.owners}
        onChange={assign}
        onClose={close}
      />
      <CardDialogs card={card} boardId={boardId} isShown={isShown} onClose={close} />
      <CardArchiveModal card={card} isVisible={isShown('archive')} onClose={close} />
    </>
  );
}
