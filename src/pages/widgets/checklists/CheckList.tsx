/*
 * Renders one checklist: a header with its controls above a sortable list of rows. The items first
 * pass a filter for collapsed lists and hidden checked items, then `useHeldOrder`, which can keep
 * rows in place for a while, and last a row limit for the first paint. Progress and the item menu
 * use the unfiltered items. The view flags belong to the caller, which learns of changes through
 * `onViewChange`.
 */
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable';
import {
  type ComponentProps,
  type CSSProperties,
  type ReactNode,
  useCallback,
  useDeferredValue,
  useMemo,
} from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CardCheckListItemStatus } from '../../../model/enums/CardCheckListItemStatus';
import type { ChecklistWithItems } from '../../data/checklists/getCardChecklists';
import { CollapseButton } from '../../kit/buttons/CollapseButton';
import { useHeldOrder } from '../../kit/lists/useHeldOrder';
import { ItemsProgress } from '../subTasks/ItemsProgress';
import { CheckListHeaderMenu } from './CheckListHeaderMenu';
import { CheckListItem, type CheckListItemProps } from './CheckListItem';
import { CheckListNameField } from './CheckListNameField';
import { useCheckListItemMenu } from './useCheckListItemMenu';
import { useStableIds } from './useStableIds';
import './CheckList.css';

/** About as many rows as fit into the pane. The others are rendered after the pane's first paint. */
const FIRST_PAINT_ROWS = 16;

/**
 * The names of these flags are also the keys passed to `onViewChange`.
 */
export interface CheckListView {
  isCollapsed: boolean;
  hideCheckedItems: boolean;
}

export interface CheckListProps extends ChecklistWithItems, CheckListView {
  /** The card's section, whose board has the members that items are assigned to. */
  sectionId: string | null;
  /**
   * Disables the items and removes suggesting and deleting from the menu. Collapsing and hiding
   * checked items remain possible, as they only change the view.
   */
  readonly: boolean;
  isCollapsible?: boolean | undefined;
  /** True while an item of any checklist is being dragged. */
  isDraggingItem?: boolean | undefined;
  /**
   * Receives the value that the flag should get, not a request to toggle it.
   */
  onViewChange: (key: keyof CheckListView, isOn: boolean) => void;
  onItemStep?: CheckListItemProps['onStep'];
  style?: CSSProperties | undefined;
  /**
   * Spread first, so the header's own `className` and `tabIndex` win over any given here.
   */
  headerProps?: ComponentProps<'div'> | undefined;
  /** Rendered below the items. */
  children?: ReactNode;
}

/** One checklist with its name, progress and items. */
export function CheckList({
  checklist,
  items,
  sectionId,
  readonly,
  isCollapsed,
  hideCheckedItems,
  isCollapsible = true,
  isDraggingItem,
  onViewChange,
  onItemStep,
  style,
  headerProps,
  children,
}: CheckListProps) {
  const { formatMessage } = useI18n();
  // The first render uses 16 and a deferred one follows with infinity, for which `slice` returns
  // everything. Of 40 items, 16 are painted at first and then all 40.
  const rowLimit = useDeferredValue(Number.POSITIVE_INFINITY, FIRST_PAINT_ROWS);
  // One menu serves all rows; `openId` tells which row it is open for.
  const itemMenu = useCheckListItemMenu(items, sectionId);
  // Counts hidden items too, so the progress doesn't change with the view.
  const checkedCount = items.filter(({ status }) => status === CardCheckListItemStatus.CHECKED).length;
  const visibleItems = useMemo(
    () =>
      items.filter(({ status, checklistId }) => {
        // An item dragged over from another checklist must stay visible even here: a collapsed
        // list whose own item is d shows just a while a is over it.
        const isBeingDraggedIn = checklistId !== checklist.id;
        const isHidden = hideCheckedItems && status === CardCheckListItemStatus.CHECKED;
        return isBeingDraggedIn || !(isCollapsed || isHidden);
      }),
    [items, checklist.id, isCollapsed, hideCheckedItems],
  );
  // An item ticked while checked ones are hidden leaves `visibleItems` at once, but its row stays
  // until the pointer leaves the list. `find` therefore searches all items, where the current
  // record of a held row still exists.
  const { shown: shownItems, listProps } = useHeldOrder(visibleItems, {
    isDragging: isDraggingItem,
    find: useCallback(({ id }) => items.find((item) => item.id === id), [items]),
  });
  // Taken from the shown items, so that the sortable order matches the rows, held ones included.
  // The row limit isn't applied here.
  const ids = useStableIds(shownItems);

  return (
    // biome-ignore lint/a11y/useSemanticElements: a checklist is not a part of a form
    <div className="CheckList" role="group" aria-label={checklist.name} style={style}>
      <div {...headerProps} className="CheckList__header" tabIndex={-1}>
        {isCollapsible && (
          <CollapseButton
            className="CheckList__collapse"
            aria-label={formatMessage('_.buttons.collapse2')}
            isCollapsed={isCollapsed}
            onClick={() => onViewChange('isCollapsed', !isCollapsed)}
          />
        )}
        <CheckListNameField checklist={checklist} readonly={readonly} />
        <ItemsProgress isWide label={checklist.name} checkedCount={checkedCount} count={items.length} />
        <span className="CheckList__menu">
          <CheckListHeaderMenu
            checklist={checklist}
            sectionId={sectionId}
            readonly={readonly}
            hideCheckedItems={hideCheckedItems}
            onHideCheckedItemsChange={(isOn) => onViewChange('hideCheckedItems', isOn)}
          />
        </span>
      </div>
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        <ul {...listProps}>
          {shownItems.slice(0, rowLimit).map((item) => (
            <CheckListItem
              key={item.id}
              item={item}
              cardId={checklist.cardId}
              sectionId={sectionId}
              disabled={readonly}
              isMenuOpen={itemMenu.openId === item.id}
              onMenuClick={itemMenu.onMenuClick}
              onStep={onItemStep}
            />
          ))}
        </ul>
      </SortableContext>
      {children}
      {itemMenu.element}
    </div>
  );
}
