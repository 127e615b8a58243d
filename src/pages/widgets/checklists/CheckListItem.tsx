import { useSortable } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { Ellipsis } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { useSyncUpdateChecklistItems } from '../../data/checklists/useSyncUpdateChecklistItems';
import { getTextEdits } from '../../data/updates/getTextEdits';
import { isChecklistItemNameValid } from '../../data/updates/nameRules';
import { IconButton } from '../../kit/buttons/IconButton';
import { NotesTextArea } from '../../kit/fields/NotesTextArea';
import { useDeferUpdate } from '../../kit/fields/useDeferUpdate';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskItemCheckbox } from '../../kit/toggles/TaskItemCheckbox';
import { classNames } from '../../kit/utils/classNames';
import { CardIndicatorAssignees } from '../assignees/CardIndicatorAssignees';
import { SubTaskRow } from '../subTasks/SubTaskRow';
import { CheckListItemDueDate } from './CheckListItemDueDate';
import { moveByKey } from './moveByKey';
import './CheckListItem.css';

export interface CheckListItemProps {
  item: CardChecklistItemRecord;
  cardId: string;
  sectionId: string | null;
  disabled: boolean;
  isMenuOpen: boolean;
  onMenuClick: (id: string, event: MouseEvent) => void;
  /** Called to move the item by one row. */
  onStep?: ((item: CardChecklistItemRecord, step: -1 | 1) => void) | undefined;
}

export function getCheckListItemElementId(id: string): string {
  return `checklistItem-${id}`;
}

export const CheckListItem = memo(function CheckListItem({
  item,
  cardId,
  sectionId,
  disabled,
  isMenuOpen,
  onMenuClick,
  onStep,
}: CheckListItemProps) {
  const { id } = item;
  const { formatMessage } = useI18n();
  const updateItems = useSyncUpdateChecklistItems();
  const { setNodeRef, node, listeners, transform, transition, isDragging } = useSortable({ id, disabled });
  const isChecked = item.status === CardCheckListItemStatus.CHECKED;
  const name = useDeferUpdate({
    storedValue: item.name,
    updateTime: item.nameUpdateTime,
    isValid: isChecklistItemNameValid,
    onCommit: (value, outdatedTime) => updateItems(getTextEdits(id, 'name', value, outdatedTime)),
  });
  const check = (isNowChecked: boolean) => {
    const value = isNowChecked ? CardCheckListItemStatus.CHECKED : CardCheckListItemStatus.ACTIVE;
    updateItems([{ id, key: 'status', value }]);
  };
  const endEditing = (event: KeyboardEvent) => {
    const isEnd = event.key === 'Escape' || (event.key === 'Enter' && !event.shiftKey);
    if (!isEnd || event.nativeEvent.isComposing) return;
    event.preventDefault();
    node.current?.focus();
  };

  return (
    <li
      {...listeners}
      {...(!disabled && onStep && moveByKey((step) => onStep(item, step)))}
      ref={setNodeRef}
      id={getCheckListItemElementId(id)}
      className={classNames('CheckListItem', isDragging && 'CheckListItem--isDragging')}
      style={{ transform: CSS.Translate.toString(transform), transition }}
      tabIndex={-1}
    >
      <SubTaskRow
        isChecked={isChecked}
        mark={
          <span className="CheckListItem__control" onPointerDown={preventParentDrag}>
            <TaskItemCheckbox
              size="small"
              aria-label={item.name}
              checked={isChecked}
              disabled={disabled}
              onClick={check}
            />
          </span>
        }
        end={
          <span className="CheckListItem__details" onPointerDown={preventParentDrag}>
            {item.dueDate && (
              <CheckListItemDueDate id={id} cardId={cardId} dueDate={item.dueDate} disabled={disabled} />
            )}
            {sectionId && !!item.owners?.length && (
              <CardIndicatorAssignees
                maxMembers={2}
                sectionId={sectionId}
                owners={item.owners}
                isEditable={!disabled}
                onChange={(value) => updateItems([{ id, key: 'owners', value }])}
              />
            )}
            {!disabled && (
              <IconButton
                size="small"
                className="CheckListItem__menu"
                aria-label={formatMessage('_.buttons.options')}
                aria-expanded={isMenuOpen}
                onClickNative={(event) => onMenuClick(id, event)}
              >
                <Ellipsis aria-hidden />
              </IconButton>
            )}
          </span>
        }
      >
        <NotesTextArea
          isPlainUntilEdited
          aria-label={formatMessage('CheckListItem.name')}
          maxLength={CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH}
          disabled={isChecked}
          readOnly={disabled || isChecked}
          value={name.value}
          onChange={name.setValue}
          onBlur={name.flush}
          onKeyDown={endEditing}
          onPointerDown={preventParentDrag}
        />
      </SubTaskRow>
    </li>
  );
});
