/*
 * Keeps the state of one menu and two dialogs that serve all rows of a checklist. A click on a
 * row's button records the item's ID and the button, then opens the menu; a choice there closes
 * the menu and either opens a dialog for the same item or deletes it. The item is looked up again
 * on each render, so the dialogs show its current values.
 */
import { Calendar, Trash2, UserRoundPlus } from 'lucide-react';
import { type MouseEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { useSyncUpdateChecklistItems } from '../../data/checklists/useSyncUpdateChecklistItems';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { AssigneesDialog } from '../assignees/AssigneesDialog';
import { getCheckListItemElementId } from './CheckListItem';
import { useCheckListItemDate } from './CheckListItemDueDate';

/**
 * The modal's code comes from a dynamic import, and this one instance serves every use of the
 * hook.
 */
const dateModalModule = new LazyModule(() => import('../cardDates/CardDueDateModal'));

/** Manages the one menu, and its dialogs, that all items of a checklist share. The caller must render `element`. */
export function useCheckListItemMenu(items: readonly CardChecklistItemRecord[], sectionId: string | null) {
  const updateItems = useSyncUpdateChecklistItems();
  const boardId = useSyncQueryModelById('section', sectionId)?.boardId ?? null;
  const menu = useContextMenu({ enabled: false });
  // The clicked button, which both dialogs receive as `fromRef`.
  const button = useRef<Element>(null);
  // Stays set after the menu closes, because the dialogs still act on this item.
  const [id, setId] = useState('');
  const [dialog, setDialog] = useState<'assignees' | 'dueDate' | null>(null);
  const item = items.find((other) => other.id === id);
  // Another member may delete or move the item.
  if (!item && menu.isOpen) menu.close();
  // React allows a component to set its own state while rendering and then renders it again. The
  // check of `dialog` prevents a loop.
  if (!item && dialog) setDialog(null);
  const dateModal = useLazyModule(dateModalModule, dialog === 'dueDate');
  const dateProps = useCheckListItemDate(id, item?.dueDate ?? null);

  const openDialog = (name: typeof dialog) => () => {
    menu.close();
    setDialog(name);
  };
  const remove = () => {
    // The neighbour must be found before the update, while the row is still in the document.
    const row = document.getElementById(getCheckListItemElementId(id));
    // With the rows A, B and C, deleting B picks C, and deleting C picks B. For the only row, it
    // is the element before the list.
    const neighbour =
      row?.nextElementSibling ?? row?.previousElementSibling ?? row?.parentElement?.previousElementSibling;
    // Applies the closing at once, so that any focus change in that render comes before the focus
    // moves to the neighbour.
    flushSync(menu.close);
    if (neighbour instanceof HTMLElement) neighbour.focus({ preventScroll: true });
    // Deleting only changes the status, so it goes through the same update as other edits.
    updateItems([{ id, key: 'status', value: CardCheckListItemStatus.DELETED }]);
  };

  return {
    openId: menu.isOpen ? id : null,
    onMenuClick: useStableCallback((itemId: string, event: MouseEvent) => {
      setId(itemId);
      // React clears `currentTarget` after the event has been handled, so the element is stored
      // now.
      button.current = event.currentTarget;
      menu.open(event);
    }),
    element: id !== '' && (
      <>
        {menu.renderMenu(
          <>
            <DropdownMenu.Item icon={<UserRoundPlus aria-hidden />} onClick={openDialog('assignees')}>
              <FormattedMessage id="_.sharing.assign" />
            </DropdownMenu.Item>
            <DropdownMenu.Item icon={<Calendar aria-hidden />} onClick={openDialog('dueDate')}>
              <FormattedMessage id="_.tasks.dueDate" />
            </DropdownMenu.Item>
            <DropdownMenu.Item icon={<Trash2 aria-hidden />} onClick={remove}>
              <FormattedMessage id="_.buttons.delete" />
            </DropdownMenu.Item>
          </>,
        )}
        <AssigneesDialog
          isVisible={dialog === 'assignees'}
          fromRef={button}
          boardId={boardId}
          owners={item?.owners}
          onChange={(value) => updateItems([{ id, key: 'owners', value }])}
          onClose={() => setDialog(null)}
        />
        {dateModal && (
          <dateModal.CardDueDateModal
            {...dateProps}
            isVisible={dialog === 'dueDate'}
            fromRef={button}
            onClose={() => setDialog(null)}
          />
        )}
      </>
    ),
  };
}
