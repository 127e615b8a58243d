/*
 * Renders the More button of a checklist with its menu, and the question asked before deleting.
 * Choosing to show or hide checked items is passed to the caller, while deleting first opens the
 * question and is written here once confirmed. The question is rendered beside the menu and not in
 * it, so that closing the menu doesn't remove it. For a read-only checklist only the show or hide
 * entry is left.
 */
import { Eye, EyeOff, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { useSyncUpdateCardChecklists } from '../../data/checklists/useSyncUpdateCardChecklists';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { MoreButton } from '../../kit/menus/MoreButton';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { SuggestItemsMenuItem } from './SuggestItemsMenuItem';

interface CheckListHeaderMenuProps {
  checklist: Pick<CardChecklistRecord, 'id' | 'cardId'>;
  sectionId: string | null;
  readonly: boolean;
  hideCheckedItems: boolean;
  onHideCheckedItemsChange: (isOn: boolean) => void;
}

export function CheckListHeaderMenu({
  checklist,
  sectionId,
  readonly,
  hideCheckedItems,
  onHideCheckedItemsChange,
}: CheckListHeaderMenuProps) {
  const { formatMessage } = useI18n();
  const updateChecklists = useSyncUpdateCardChecklists();
  const menu = useContextMenu({ enabled: false });
  // Given to the question as its origin, since the menu entry that was clicked has closed with the
  // menu.
  const button = useRef<HTMLButtonElement>(null);
  const [isConfirming, setIsConfirming] = useState(false);
  // Builds a click handler that closes the menu before it acts, so that the question doesn't open
  // while the menu is still up.
  const closeAnd = (action: () => void) => () => {
    menu.close();
    action();
  };
  return (
    <>
      <MoreButton menu={menu} ref={button} size="small" />
      {menu.renderMenu(
        <>
          {!readonly && (
            <SuggestItemsMenuItem checklist={checklist} sectionId={sectionId} closeMenu={menu.close} />
          )}
          <DropdownMenu.Item
            icon={hideCheckedItems ? <Eye aria-hidden /> : <EyeOff aria-hidden />}
            onClick={closeAnd(() => onHideCheckedItemsChange(!hideCheckedItems))}
          >
            {formatMessage(
              hideCheckedItems
                ? 'CheckListHeader.menu.showCheckedItems'
                : 'CheckListHeader.menu.hideCheckedItems',
            )}
          </DropdownMenu.Item>
          {!readonly && (
            <DropdownMenu.Item icon={<Trash2 aria-hidden />} onClick={closeAnd(() => setIsConfirming(true))}>
              {formatMessage('_.buttons.delete')}
            </DropdownMenu.Item>
          )}
        </>,
      )}
      <ConfirmModal
        isVisible={isConfirming}
        fromRef={button}
        headerElement={formatMessage('_.checklist')}
        mainElement={formatMessage('RemoveCardCheckListsConfirmationModal.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.delete')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          // Closed before the write, since the deletion can take this component away along with
          // its checklist.
          setIsConfirming(false);
          // Deleting sets a status on the checklist record; the items aren't written here.
          updateChecklists([{ id: checklist.id, key: 'status', value: CardCheckListStatus.DELETED }]);
        }}
      />
    </>
  );
}
