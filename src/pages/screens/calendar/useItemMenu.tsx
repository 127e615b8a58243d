/*
 * Serves the context menus of all calendar tiles from one place, together with the dialogs that
 * follow from them. `openMenu` remembers the item and then takes one of two paths: cards open
 * their own popups at the pointer, while events and tasks use the shared context menu. What the
 * user chooses there goes into state that outlives the menu, or to the callbacks in the options.
 * The caller has to render `element` for any of this to appear.
 */
import { useAtomValue } from 'jotai';
import { type MouseEvent, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CalendarEventAttendeeStatus } from '../../../model/enums/CalendarEventAttendeeStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { boardSelectors } from '../../data/boards/boardSelectors';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import type { ExternalCalendarItem, MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { useSyncDuplicateCard } from '../../data/cards/useSyncDuplicateCard';
import { isRepeatReminder } from '../../data/reminders/TaskReminder';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { generateVirtualElement } from '../../kit/tooltips/tooltipAnchor';
import { MyCalendarItemExternalMenu } from '../../widgets/calendarGrid/items/MyCalendarItemExternalMenu';
import { type CardPopup, CardPopups } from '../../widgets/cards/CardPopups';
import { useCheckCard } from '../../widgets/cards/useCheckCard';
import { type TaskItemDialogRequest, TaskItemDialogs } from '../../widgets/taskRow/TaskItemDialogs';
import { TaskItemMenu } from '../../widgets/taskRow/TaskItemMenu';

interface ItemMenuOptions {
  onOpenActivity: (item: MyCalendarEvent) => void;
  onDelete: (item: ExternalCalendarItem) => void;
  onResponseStatusChange: (item: ExternalCalendarItem, status: CalendarEventAttendeeStatus) => void;
}

/** One context menu for all tiles of the calendar, because there can be hundreds of them. */
export function useItemMenu({ onOpenActivity, onDelete, onResponseStatusChange }: ItemMenuOptions) {
  const [item, setItem] = useState<MyCalendarEvent | null>(null);
  const [cardPopup, setCardPopup] = useState<CardPopup | null>(null);
  // The event that waits for an answer in the confirmation. It is kept apart from `item`, so the
  // answer applies to the event that the question was about.
  const [confirmed, setConfirmed] = useState<ExternalCalendarItem | null>(null);
  // The dialog chosen in a task's menu. It is rendered beside the menu rather than inside it, so
  // it doesn't depend on the menu staying open.
  const [request, setRequest] = useState<TaskItemDialogRequest | null>(null);
  const menu = useContextMenu({ withBackdrop: true });
  // Looks the record up by ID rather than using the one in the tile's item. For other types the ID
  // is null, because the hook has to run in each render.
  const task = useSyncQueryModelById('task', item?.type === 'task' ? item.entity.id : null);
  const card = useSyncQueryModelById('card', item?.type === 'card' ? item.entity.id : null);

  const openMenu = useStableCallback((next: MyCalendarEvent, event: MouseEvent) => {
    setItem(next);
    // A request doesn't say which task it belongs to. If it stayed, a right click on another task
    // would show the earlier dialog for that one.
    setRequest(null);
    if (next.type !== 'card') return menu.rootProps.onContextMenu?.(event);
    // This path bypasses the shared menu, so it has to suppress the browser's own menu itself.
    event.preventDefault();
    const point = generateVirtualElement({ x: event.clientX, y: event.clientY });
    // `currentTarget` has to be read during the event, because React clears it afterwards.
    setCardPopup({ type: 'menu', anchor: { ...point, contextElement: event.currentTarget } });
  });

  // Only a single event is confirmed here. A recurrent one goes straight to `onDelete`.
  const deleteEvent = (event: ExternalCalendarItem) => {
    if (event.entity.isRecurrent) onDelete(event);
    else setConfirmed(event);
  };

  const element = (
    <>
      {menu.renderMenu(
        <>
          {item?.type === 'external' && (
            <MyCalendarItemExternalMenu
              item={item}
              hideMenu={menu.close}
              onDelete={() => deleteEvent(item)}
              onResponseStatusChange={(status) => onResponseStatusChange(item, status)}
            />
          )}
          {task && <TaskMenu task={task} hideMenu={menu.close} onChoose={setRequest} />}
        </>,
      )}
      {task && request && <TaskItemDialogs key={task.id} task={task} request={request} />}
      {card && (
        <CardMenus
          key={card.id}
          card={card}
          popup={cardPopup}
          onClose={() => setCardPopup(null)}
          openActivity={() => item && onOpenActivity(item)}
        />
      )}
      <ConfirmModal
        isVisible={confirmed !== null}
        headerElement={<FormattedMessage id="_.calendar.confirmDelete.title" />}
        mainElement={<FormattedMessage id="_.calendar.confirmDelete.content" />}
        declineElement={<FormattedMessage id="_.buttons.cancel" />}
        acceptElement={<FormattedMessage id="_.buttons.yes" />}
        onDecline={() => setConfirmed(null)}
        onAccept={() => {
          // Clearing the state first loses nothing: `confirmed` in the next line is still the
          // value from this render.
          setConfirmed(null);
          if (confirmed) onDelete(confirmed);
        }}
      />
    </>
  );
  return { openMenu, element };
}

interface TaskMenuProps {
  task: TaskRecord;
  hideMenu: () => void;
  onChoose: (request: TaskItemDialogRequest) => void;
}

function TaskMenu({ task, hideMenu, onChoose }: TaskMenuProps) {
  return (
    <TaskItemMenu
      isRepeating={isRepeatReminder(task, Date.now())}
      taskId={task.id}
      hideMenu={hideMenu}
      onChoose={(dialog) => onChoose({ dialog })}
    />
  );
}

interface CardMenusProps {
  card: CardRecord;
  /**
   * Null while none of the card's popups is open.
   */
  popup: CardPopup | null;
  onClose: () => void;
  openActivity: () => void;
}

function CardMenus({ card, ...popupProps }: CardMenusProps) {
  const analytics = useAnalytics();
  const board = useAtomValue(boardSelectors.byCardId(card.id));
  const { canEditCards } = useTeamBoardPermissions(board);
  const duplicate = useSyncDuplicateCard();
  const check = useCheckCard(card.id, 'my_calendar');
  // No element is attached to it here. It fills the three props for elements that a calendar tile
  // doesn't provide.
  const noButton = useRef<HTMLButtonElement>(null);
  // This has to come after the hooks, which must run in the same order in each render. Without a
  // board, there is no ID to pass on, so the card gets no menu.
  if (!board) return null;
  return (
    <CardPopups
      {...popupProps}
      card={card}
      boardId={board.id}
      isEditable={canEditCards}
      assignButton={noButton}
      menuButton={noButton}
      title={noButton}
      updateChecked={check}
      moveToTop={undefined}
      duplicateCard={async (original, sectionId) => {
        // Tracking needs the ID of the copy, so it waits. If duplicating fails, nothing is tracked
        // and the caller gets the rejection.
        const copy = await duplicate(original, sectionId);
        analytics?.track('duplicate_card_created', {
          extra_str1: original.id,
          extra_str2: copy.id,
          extra_str3: sectionId,
        });
      }}
    />
  );
}
