/*
 * Shows a card's checklists below its table row, where items can be edited, dragged and moved with
 * keys. The drag hook takes the stored lists and returns the ones to render, together with the
 * dragged item and the handlers for the drag area. Each list has its own sortable context inside
 * that one area. An item walks the same board columns as the card's row and fills just the title,
 * assignees and due date. Moves by key take a separate path: the item reports a step, and the top
 * component turns it into a store write.
 */
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { CSS } from '@dnd-kit/utilities';
import { useAtomValue } from 'jotai';
import { memo } from 'react';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import { CardCheckListItemStatus } from '../../../../../model/enums/CardCheckListItemStatus';
import type { CardChecklistItemRecord } from '../../../../../model/records/CardChecklistItemRecord';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { cardChecklistSelectors } from '../../../../data/checklists/cardChecklistSelectors';
import { moveChecklistItem } from '../../../../data/checklists/checklistMoves';
import type { ChecklistWithItems } from '../../../../data/checklists/getCardChecklists';
import { useSyncUpdateChecklistItems } from '../../../../data/checklists/useSyncUpdateChecklistItems';
import { useStoreWriter } from '../../../../data/store/useStoreWriter';
import { DragArea } from '../../../../kit/drag/DragArea';
import { DragLayer } from '../../../../kit/drag/DragLayer';
import { measuringConfig } from '../../../../kit/drag/dragDefaults';
import { useStableCallback } from '../../../../kit/hooks/useStableCallback';
import { classNames } from '../../../../kit/utils/classNames';
import { CardIndicatorAssigneesAutosize } from '../../../../widgets/assignees/CardIndicatorAssigneesAutosize';
import { CardIndicatorDueDate } from '../../../../widgets/cards/indicators/CardIndicatorDueDate';
import { useCheckListItemDate } from '../../../../widgets/checklists/CheckListItemDueDate';
import { CheckListItemCheckbox, CheckListItemName } from '../../../../widgets/checklists/CheckListItemFields';
import { CheckListNameField } from '../../../../widgets/checklists/CheckListNameField';
import { CheckListNewItem } from '../../../../widgets/checklists/CheckListNewItem';
import { getStepMove } from '../../../../widgets/checklists/checklistPlacement';
import { moveByKey } from '../../../../widgets/checklists/moveByKey';
import { useCheckListDrag } from '../../../../widgets/checklists/useCheckListDrag';
import { useStableIds } from '../../../../widgets/checklists/useStableIds';
import { DraggedSubTask } from '../../../../widgets/subTasks/DraggedSubTask';
import { useBoardTable } from '../BoardTableContext';
import { renderEmptyAssignees, renderEmptyDate } from './emptyCells';
import { TableCell } from './TableCell';
import './CardTableChecklists.css';

interface CardTableChecklistsProps {
  card: CardRecord;
  readonly: boolean;
}

/**
 * A step of -1 or 1 is a direction relative to the item's present place, not an index.
 */
type MoveItem = (item: CardChecklistItemRecord, step: -1 | 1) => void;

/** A card's checklists below its row. The cells of their items line up with the card's. */
export const CardTableChecklists = memo(function CardTableChecklists({
  card,
  readonly,
}: CardTableChecklistsProps) {
  // Below, the lists returned by the hook are used instead of the atom's value, so the rendering
  // and the key moves work from the same order.
  const { lists, draggedItem, areaProps } = useCheckListDrag(
    useAtomValue(cardChecklistSelectors.withItemsByCardId(card.id)),
  );
  const writeItemMove = useStoreWriter(moveChecklistItem);
  // The items are memoized and receive this callback. A new function on each render would make
  // them all render again.
  const moveItem: MoveItem = useStableCallback((item, step) => {
    const move = getStepMove(lists, item.id, step);
    // A step may lead into a neighbouring checklist, or there may be no move at all. Both fail
    // this comparison and nothing is written, so keys keep an item within its own checklist.
    if (move?.checklistId === item.checklistId) writeItemMove(move);
  });
  // Without a dragged item this is false, which has no effect because the layer is then empty.
  const isChecked = draggedItem?.status === CardCheckListItemStatus.CHECKED;
  return (
    <DragArea {...areaProps} measuring={measuringConfig}>
      {lists.map((list) => (
        <CardTableChecklist
          key={list.checklist.id}
          {...list}
          card={card}
          readonly={readonly}
          onItemStep={moveItem}
        />
      ))}
      <DragLayer>
        {draggedItem && <DraggedSubTask title={draggedItem.name} isChecked={isChecked} />}
      </DragLayer>
    </DragArea>
  );
});

/**
 * The checklist and its items arrive by spreading an entry of the lists, so these names must match
 * those of ChecklistWithItems.
 */
interface CardTableChecklistProps extends ChecklistWithItems, CardTableChecklistsProps {
  onItemStep: MoveItem;
}

function CardTableChecklist({ checklist, items, card, readonly, onItemStep }: CardTableChecklistProps) {
  // SortableContext compares its items by identity. A fresh array on each render would update
  // every sortable item below it, even when the order is unchanged.
  const ids = useStableIds(items);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a checklist is not a part of a form
    <div className="CardTableChecklist" role="group" aria-label={checklist.name}>
      <TableCell as="div" column="title" className="CardTableChecklist__cell">
        <div className="CardTableChecklist__name" tabIndex={-1}>
          <CheckListNameField checklist={checklist} readonly={readonly} />
        </div>
      </TableCell>
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        <ul>
          {items.map((item) => (
            <CardTableCheckListItem
              key={item.id}
              item={item}
              card={card}
              disabled={readonly}
              onStep={onItemStep}
            />
          ))}
        </ul>
      </SortableContext>
      {!readonly && (
        <TableCell as="div" column="title" className="CardTableChecklist__cell">
          <div className="CardTableChecklist__newItem">
            <CheckListNewItem
              checklist={checklist}
              sectionId={card.sectionId}
              isOpenAtFirst={false}
              onAdded={() => {}}
            />
          </div>
        </TableCell>
      )}
    </div>
  );
}

interface CardTableCheckListItemProps {
  item: CardChecklistItemRecord;
  card: CardRecord;
  disabled: boolean;
  onStep: MoveItem;
}

/**
 * Memoized, so a change to one item can leave its siblings alone as long as their props stay the
 * same.
 */
const CardTableCheckListItem = memo(function CardTableCheckListItem({
  item,
  card,
  disabled,
  onStep,
}: CardTableCheckListItemProps) {
  // The owners may be missing. Both uses below treat that like an empty list: the control gets an
  // empty array, and the cell gets the empty class.
  const { id, owners } = item;
  const { columns } = useBoardTable();
  const updateItems = useSyncUpdateChecklistItems();
  // Called for every item, even if the board has no due date column, because a hook can't be
  // called conditionally from within renderCell.
  const dateProps = useCheckListItemDate(id, item.dueDate);
  // The node is kept so that focus can return to the whole item when editing of its name ends.
  // That works because the list element has a tabIndex of -1, which makes it focusable by script
  // without adding a tab stop.
  const { node, setNodeRef, listeners, transform, transition, isDragging } = useSortable({ id, disabled });
  // The argument is the column's key, the same string that is given to the cell as its column.
  // Just three keys have content here.
  const renderCell = (column: string) => {
    if (column === 'title')
      return (
        <div
          className={classNames(
            'CardTableCheckListItem__title',
            item.status === CardCheckListItemStatus.CHECKED && 'CardTableCheckListItem__title--isChecked',
          )}
        >
          <CheckListItemCheckbox item={item} disabled={disabled} />
          <CheckListItemName item={item} disabled={disabled} onEnd={() => node.current?.focus()} />
        </div>
      );
    if (column === 'assignees')
      return (
        <CardIndicatorAssigneesAutosize
          sectionId={card.sectionId}
          owners={owners ?? []}
          isEditable={!disabled}
          onChange={(value) => updateItems([{ id, key: 'owners', value }])}
          emptyContent={disabled ? undefined : renderEmptyAssignees}
        />
      );
    // An item without a date gets the button class for empty cells, and an icon as its content if
    // it can be edited. A disabled item gets no content there.
    if (column === 'dueDate')
      return (
        <CardIndicatorDueDate
          {...dateProps}
          cardId={card.id}
          isEditable={!disabled}
          hasIcon={false}
          buttonClassName={item.dueDate ? undefined : 'TableCell__emptyButton'}
          emptyContent={disabled ? undefined : renderEmptyDate}
        />
      );
    // The other columns, such as tags or custom fields, still get a cell around this null. Without
    // those blank cells, the later ones would move out of line with the card's row.
    return null;
  };
  // The key handlers are spread after the drag listeners, so they win if both define the same
  // event. When disabled, the spread value is false and adds nothing. CSS.Translate applies the
  // movement without the scaling, so an item isn't stretched while it passes one of another
  // height.
  return (
    <li
      {...listeners}
      {...(!disabled && moveByKey((step) => onStep(item, step)))}
      ref={setNodeRef}
      className={
        isDragging ? 'CardTableCheckListItem CardTableCheckListItem--isDragging' : 'CardTableCheckListItem'
      }
      style={{ transform: CSS.Translate.toString(transform), transition }}
      tabIndex={-1}
    >
      {columns.map((column) => {
        const key = tableViewColumnHelpers.getKey(column);
        return (
          <TableCell
            key={key}
            as="div"
            column={key}
            className={key === 'assignees' && !owners?.length ? 'TableCell--isEmpty' : undefined}
          >
            {renderCell(key)}
          </TableCell>
        );
      })}
    </li>
  );
});
