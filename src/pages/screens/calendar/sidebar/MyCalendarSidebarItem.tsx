/*
 * Renders one undated task or card as a row that can be clicked to open it or dragged. The outer
 * component handles pointer and click for the whole row and picks the content by item type; the
 * content adds the tick or icon, the title and, for a card, its indicators. All actions come from
 * CalendarItemActionsContext, so the row changes no records itself: a tick goes out through the
 * context, and the new state comes back in the item.
 */
import { useAtomValue } from 'jotai';
import { Users } from 'lucide-react';
import { use } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { classNames } from '../../../kit/utils/classNames';
import {
  CalendarItemActionsContext,
  type DraggableItem,
} from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { CardIndicatorsCompact } from '../../../widgets/cards/indicators/CardIndicatorsCompact';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { useDisplayedStatus } from '../../../widgets/taskRow/useDisplayedStatus';
import './MyCalendarSidebarItem.css';

type TaskItem = Extract<DraggableItem, { type: 'task' }>;
type CardItem = Extract<DraggableItem, { type: 'card' }>;

interface MyCalendarSidebarItemProps {
  /**
   * With just these two types, a failed test for 'task' leaves a card, which the choice of content
   * below relies on.
   */
  item: TaskItem | CardItem;
  /** Whether this is the copy that follows the pointer during a drag. */
  isInDragOverlay?: boolean | undefined;
}

/** A card or task without a date. */
export function MyCalendarSidebarItem({ item, isInDragOverlay = false }: MyCalendarSidebarItemProps) {
  // Can be missing, hence the optional chaining on the calls below.
  const actions = use(CalendarItemActionsContext);
  const isTask = item.type === 'task';
  // Hooks must run on every render, so a task asks for a board too. The answer has no effect on
  // it, because isDraggable is already true for a task.
  const board = useAtomValue(boardSelectors.byCardId(isTask ? '' : item.entity.id));
  const { canEditCards } = useTeamBoardPermissions(board);
  // A card can be dragged only with the right to edit cards on its board. The handlers below also
  // check that the target lies inside the row's own DOM: React passes events from portals up the
  // component tree, so a press in a popup opened from the row could otherwise start a drag or open
  // the item.
  const isDraggable = isTask || canEditCards;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges its title button.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard.
    <div
      className={classNames(
        'MyCalendarSidebarItem',
        isInDragOverlay && 'MyCalendarSidebarItem--isDragOverlay',
      )}
      onPointerDown={(event) =>
        isDraggable && event.currentTarget.contains(event.target as Node) && actions?.startDrag(item, event)
      }
      onClick={(event) => event.currentTarget.contains(event.target as Node) && actions?.open(item)}
    >
      {isTask ? <TaskContent item={item} /> : <CardContent item={item} />}
    </div>
  );
}

/**
 * The checkbox and the title both follow the displayed status, not entity.status, so that they
 * change together.
 */
function TaskContent({ item: { entity } }: { item: TaskItem }) {
  const actions = use(CalendarItemActionsContext);
  // The tick stays visible for a moment before the task leaves the list.
  const [status, changeStatus] = useDisplayedStatus(entity.status, true, (next) =>
    actions?.setTaskStatus(entity.id, next),
  );
  // A DONE task also counts as ticked. A click writes just CHECKED or UNCHECKED, so unticking a
  // DONE task makes it UNCHECKED.
  const isChecked = status !== TaskStatus.UNCHECKED;
  return (
    <>
      <span className="MyCalendarSidebarItem__lead" onPointerDown={preventParentDrag}>
        <TaskItemCheckbox
          theme="secondary"
          checked={isChecked}
          onClick={(next) => changeStatus(next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED)}
        />
      </span>
      <Title text={entity.title} isChecked={isChecked} />
    </>
  );
}

/**
 * Takes the tick straight from the card's record, without the displayed status that a task has in
 * between.
 */
function CardContent({ item }: { item: CardItem }) {
  const actions = use(CalendarItemActionsContext);
  const { entity: card } = item;
  // Leads to both the tags and the permissions. If no tags are found, the indicators get the
  // shared EMPTY constant, which stays the same reference between renders.
  const board = useAtomValue(boardSelectors.byCardId(card.id));
  const tags = useAtomValue(tagSelectors.byBoardId(board?.id));
  // The space decides whether its cards have a checkbox. In a mode other than Everywhere, or
  // without a space, the icon takes its place.
  const space = useAtomValue(spaceSelectors.byCardId(card.id));
  // Without this right the checkbox is disabled, not hidden, so the card's state can still be
  // read.
  const { canEditCards } = useTeamBoardPermissions(board);
  return (
    <>
      <span className="MyCalendarSidebarItem__lead" onPointerDown={preventParentDrag}>
        {space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere ? (
          <TaskItemCheckbox
            theme="secondary"
            checked={card.isChecked}
            disabled={!canEditCards}
            onClick={(next) => actions?.setCardChecked(card.id, next)}
          />
        ) : (
          <Users aria-hidden />
        )}
      </span>
      <Title text={card.name} isChecked={card.isChecked} />
      <div className="MyCalendarSidebarItem__indicators">
        <CardIndicatorsCompact
          model={card}
          isEditable={canEditCards}
          possibleTags={tags ?? EMPTY}
          openActivity={() => actions?.open(item, { chatVisible: true })}
        />
      </div>
    </>
  );
}

/**
 * The button has no click handler of its own. Its click, including the one the browser makes from
 * Enter or Space, bubbles up to the row, which opens the item; a handler here would open it twice.
 */
function Title({ text, isChecked }: { text: string; isChecked: boolean }) {
  return (
    <button
      type="button"
      className={classNames(
        'MyCalendarSidebarItem__title',
        isChecked && 'MyCalendarSidebarItem__title--isChecked',
      )}
      dir="auto"
      data-private="lipsum"
    >
      {text}
    </button>
  );
}
