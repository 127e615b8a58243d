/*
 * Renders one grocery item as a row with a checkbox, an editable name and a menu. Ticking,
 * unticking and deleting all write the status field, while the name goes through a deferred update
 * that is flushed when the text area loses focus. The menu's root ref doubles as the handle on the
 * row, both for scrolling to it and for taking the focus back after editing.
 */
import { type KeyboardEvent, memo, useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { isCardNameValid } from '../../../model/cards/isCardNameValid';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { GROCERY_CATEGORY_IDS, getGroceryCategoryName } from '../../data/grocery/groceryCatalog';
import { useSyncMoveGroceryCard } from '../../data/grocery/useSyncMoveGroceryCard';
import { useSyncUpdateGroceryCards } from '../../data/grocery/useSyncUpdateGroceryCards';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { MoreButton } from '../../kit/menus/MoreButton';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { classNames } from '../../kit/utils/classNames';
import { TaskItemCheckbox } from '../../widgets/checkbox/TaskItemCheckbox';
import './GroceryItem.css';

interface GroceryItemProps {
  item: GroceryCardRecord;
  /**
   * The category of the section that shows the item; it marks the current entry in the move menu.
   */
  categoryId: number;
  /** Scrolls the item into view, because its category may be anywhere in the list. */
  isJustAdded: boolean;
}

/**
 * Memoised, so a row whose three props are unchanged is skipped when its section renders again.
 */
export const GroceryItem = memo(function GroceryItem({ item, categoryId, isJustAdded }: GroceryItemProps) {
  const { id } = item;
  const i18n = useI18n();
  const { formatMessage } = i18n;
  const updateItems = useSyncUpdateGroceryCards();
  const saveText = useSyncSaveText('groceryCard', id);
  const moveItem = useSyncMoveGroceryCard();
  const menu = useContextMenu();
  // The ref belongs to the menu's root props, which are spread on the li below, so it points to
  // the whole row.
  const row = menu.rootProps.ref;
  useEffect(() => {
    // With 'nearest', the list doesn't move if the row is already fully in view.
    if (isJustAdded) row.current?.scrollIntoView({ block: 'nearest' });
  }, [isJustAdded, row]);
  const isChecked = item.status === GroceryCardStatus.Checked;
  // Edits are held here between the stored name and the text area. A ticked item is read-only, in
  // line with the readOnly flag below, and isCardNameValid decides which values may be committed.
  const name = useDeferUpdate({
    storedValue: item.name,
    updateTime: item.nameUpdateTime,
    isEditable: !isChecked,
    isValid: isCardNameValid,
    // The name is trimmed just at commit, so spaces typed at the end of a word aren't taken away
    // during editing. outdatedTime is handed through to the save.
    onCommit: (value, outdatedTime) => saveText('name', value.trim(), outdatedTime),
  });
  const setStatus = (value: GroceryCardStatus) => updateItems([{ id, key: 'status', value }]);
  // Enter and Escape both end the editing by moving the focus to the row. That blurs the text
  // area, and the blur flushes the name. During composition the keys are left to the input method.
  const endEditing = (event: KeyboardEvent) => {
    if ((event.key !== 'Enter' && event.key !== 'Escape') || event.nativeEvent.isComposing) return;
    event.preventDefault();
    // This works because the row has tabIndex -1: it can be focused from code without becoming a
    // tab stop.
    row.current?.focus();
  };

  return (
    <li
      {...menu.rootProps}
      className={classNames(
        'GroceryItem u-row',
        isChecked && 'GroceryItem--isChecked',
        menu.isOpen && 'GroceryItem--hasMenu',
      )}
      data-item-id={id}
      tabIndex={-1}
    >
      <TaskItemCheckbox
        theme="secondary"
        aria-label={item.name}
        checked={isChecked}
        onClick={(isNowChecked) =>
          setStatus(isNowChecked ? GroceryCardStatus.Checked : GroceryCardStatus.Active)
        }
      />
      <div className="GroceryItem__name">
        <NotesTextArea
          isPlainUntilEdited
          aria-label={formatMessage('GroceryItem.name')}
          maxLength={CARD_TITLE_MAX_LENGTH}
          readOnly={isChecked}
          value={name.value}
          onChange={name.setValue}
          onBlur={name.flush}
          onKeyDown={endEditing}
        />
      </div>
      <MoreButton menu={menu} size="small" className="u-row-tool" />
      {menu.renderMenu(
        <>
          <DropdownMenu.SubMenu
            id="category"
            label={formatMessage('GroceryItem.moveCategory')}
            theme="modern"
          >
            {GROCERY_CATEGORY_IDS.map((targetId) => {
              // The name is needed twice: as the label, and as an argument of the move.
              const categoryName = getGroceryCategoryName(i18n, targetId);
              return (
                <DropdownMenu.Item
                  key={targetId}
                  isClickable
                  selected={targetId === categoryId}
                  onClick={() => {
                    menu.close();
                    moveItem(id, null, targetId, categoryName);
                  }}
                >
                  {categoryName}
                </DropdownMenu.Item>
              );
            })}
          </DropdownMenu.SubMenu>
          <DropdownMenu.Item
            isClickable
            onClick={() => {
              menu.close();
              // Deleting is a status change like ticking, not a removal of the record here.
              setStatus(GroceryCardStatus.Deleted);
            }}
          >
            {formatMessage('_.buttons.delete')}
          </DropdownMenu.Item>
        </>,
      )}
    </li>
  );
});
