/*
 * Renders one row of a checklist as a sortable list element, with a checkbox, the editable name
 * and, at the end, the due date, the assignees and a menu button. The row has no menu of its own:
 * it reports a click with its ID through `onMenuClick` and learns from `isMenuOpen` whether the
 * menu is open for it. Changes of the owners go straight to the store hook, while pointer dragging
 * and moves by key are attached to the list element itself. `disabled` switches off dragging, key
 * moves, editing and the menu button together.
 */
import { useSortable } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { Ellipsis } from 'lucide-react';
import { type MouseEvent, memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import { useSyncUpdateChecklistItems } from '../../data/checklists/useSyncUpdateChecklistItems';
import { IconButton } from '../../kit/buttons/IconButton';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { classNames } from '../../kit/utils/classNames';
import { CardIndicatorAssignees } from '../assignees/CardIndicatorAssignees';
import { SubTaskRow } from '../subTasks/SubTaskRow';
import { CheckListItemDueDate } from './CheckListItemDueDate';
import { CheckListItemCheckbox, CheckListItemName } from './CheckListItemFields';
import { moveByKey } from './moveByKey';
import './CheckListItem.css';

export interface CheckListItemProps {
  item: CardChecklistItemRecord;
  cardId: string;
  /**
   * While this is null, the row shows no assignees, even if the item has owners.
   */
  sectionId: string | null;
  disabled: boolean;
  isMenuOpen: boolean;
  /**
   * Takes the ID as an argument, so that one function can serve all rows and `memo` can skip those
   * whose props are the same.
   */
  onMenuClick: (id: string, event: MouseEvent) => void;
  /** Called to move the item by one row. */
  onStep?: ((item: CardChecklistItemRecord, step: -1 | 1) => void) | undefined;
}

/**
 * `useCheckListItemMenu` finds the row in the document by this ID when it deletes the item, so
 * both must build it here.
 */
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
  // `node` is needed besides `setNodeRef`, because ending the edit of the name moves the focus
  // back to the row. The row's `tabIndex` of -1 lets it take that focus.
  const { setNodeRef, node, listeners, transform, transition, isDragging } = useSortable({ id, disabled });
  const isChecked = item.status === CardCheckListItemStatus.CHECKED;

  // The props of `moveByKey` are spread after `listeners`, so its `onKeyDown` would replace one
  // from there.
  return (
    <li
      {...listeners}
      {...(!disabled && onStep && moveByKey((step) => onStep(item, step)))}
      ref={setNodeRef}
      id={getCheckListItemElementId(id)}
      data-item-id={id}
      className={classNames('CheckListItem', isDragging && 'CheckListItem--isDragging')}
      style={{ transform: CSS.Translate.toString(transform), transition }}
      tabIndex={-1}
    >
      <SubTaskRow
        isChecked={isChecked}
        mark={<CheckListItemCheckbox item={item} disabled={disabled} />}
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
        <CheckListItemName item={item} disabled={disabled} onEnd={() => node.current?.focus()} />
      </SubTaskRow>
    </li>
  );
});
