/*
 * Renders what a tile can have open, which is either its menu or the assignee picker, from the
 * single popup value that the tile owns. Menu items that need a dialog go through openDialog,
 * which moves the focus to the title and then requests the dialog for this card. The remaining
 * menu actions are passed on to the menu unchanged. Closing is left to the tile through onClose,
 * since no open state is kept here.
 */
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
import type { CardDialog } from './cardDialogAtom';
import { CardMenu, type CardMenuProps } from './menu/CardMenu';
import { useOpenCardDialog } from './useOpenCardDialog';

const MENU_CLOSING_EVENTS = ['pointerdown', 'wheel'] as const;

/** What a tile has open. */
export type CardPopup =
  { readonly type: 'menu'; readonly anchor: ReferenceElement } | { readonly type: 'assignPopover' };

export interface CardPopupsProps
  extends Pick<CardMenuProps, 'openActivity' | 'updateChecked' | 'moveToTop' | 'duplicateCard'> {
  card: CardRecord;
  boardId: string;
  isEditable: boolean;
  /**
   * Null means that nothing is open. As one value holds either popup, the menu and the picker
   * can't be open together.
   */
  popup: CardPopup | null;
  assignButton: RefObject<HTMLButtonElement | null>;
  menuButton: RefObject<HTMLButtonElement | null>;
  /** The card's title button, which receives the focus when the element that opened a popup is gone. */
  title: RefObject<HTMLButtonElement | null>;
  onClose: () => void;
}

/** The menu of a tile and the picker at its assign button. A tile loads and mounts this on first use. */
export function CardPopups({
  card,
  boardId,
  isEditable,
  popup,
  assignButton,
  menuButton,
  title,
  onClose,
  ...actions
}: CardPopupsProps) {
  const analytics = useAnalytics();
  // Archiving depends on the board's permissions, while editing follows the isEditable flag that
  // the tile passes in.
  const { canArchiveCards } = useTeamBoardPermissions(useSyncQueryModelById('board', boardId));
  const assign = useAssignCard(card.id);
  const showDialog = useOpenCardDialog(card.id);
  const openDialog = (dialog: CardDialog) => {
    // The dialog returns the focus to where it was, and by then the menu item is gone.
    title.current?.focus({ preventScroll: true });
    showDialog(dialog);
  };

  const menu = useRef<HTMLDivElement>(null);
  // The anchor also serves as the menu's open flag. With a popup of type 'assignPopover' it is
  // null, so the menu is hidden and the outside events below get no handler.
  const anchor = popup?.type === 'menu' ? popup.anchor : null;
  // The menu button counts as inside. Otherwise pressing it would call onClose on pointerdown,
  // before the button's own click handler runs, and that handler would find the menu already
  // closed.
  useOutSideEvent(MENU_CLOSING_EVENTS, [menu, menuButton], anchor ? onClose : undefined);
  // The hook runs on every render, even while the menu is closed, which keeps the hook order
  // stable. The shortcut is handed to the override that wraps the menu's content.
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose)];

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
              hideMenu={onClose}
              openAssign={() => openDialog('assign')}
              openTags={() => openDialog('tags')}
              archiveCard={() => openDialog('archive')}
              openCalendar={() => {
                // Only the date item is tracked here, and the event is sent before the dialog is
                // requested.
                analytics?.track('card_time_date_picker_tapped', { extra_str1: card.id });
                openDialog('dates');
              }}
            />
          </div>
        </KeyboardShortcutsGlobalOverride>
      </DropdownMenu>
      <AssigneesPopover
        isVisible={isEditable && popup?.type === 'assignPopover'}
        from={assignButton}
        boardId={boardId}
        owners={card.owners}
        onChange={assign}
        onClose={onClose}
      />
    </>
  );
}
