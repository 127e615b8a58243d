import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { ActivityUpdate as Update } from '../../data/activity/ActivityUpdate';
import type { SmartCardData } from '../../data/notifications/smartCardRequests';
import { type NotificationFilter, useNotificationList } from '../../data/notifications/useNotificationList';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { playMotion } from '../../kit/animation/playMotion';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { Delayed } from '../../kit/placeholders/Delayed';
import { EmptyPicture } from '../../kit/placeholders/EmptyPicture';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { LoadMoreSpinner } from '../../widgets/activity/LoadMoreSpinner';
import { ActivityUpdate } from '../../widgets/activity/update/ActivityUpdate';
import { SmartCard } from './SmartCard';
import './NotificationCenterMenu.css';

/** The pixels of the window's height that the collapsed list leaves for the header and the smart cards. */
const RESERVED_HEIGHT = 300;
const MIN_COLLAPSED_ROWS = 2;
const EMPTY_STATE_DELAY = 100;

interface NotificationCenterMenuProps {
  filter: NotificationFilter;
  /** Null while they are loading. */
  smartCards: readonly SmartCardData[] | null;
  onClose: () => void;
  /** Called when the control that has the focus is about to disappear. */
  onFocusLost: () => void;
  onHasNotificationsChange: (hasNotifications: boolean) => void;
}

/** The notifications. While there are smart cards, only a screenful is shown above them until "See all". */
export function NotificationCenterMenu({
  filter,
  smartCards,
  onClose,
  onFocusLost,
  onHasNotificationsChange,
}: NotificationCenterMenuProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const { updates, isBusy, canLoadMore, loadMore, interact, replace, dismiss } = useNotificationList(
    filter,
    (error) => {
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
      onClose();
    },
  );
  const hasNotifications = updates.length > 0;
  // Before the browser paints, because the tools that appear above the list would then move it.
  useLayoutEffect(
    () => onHasNotificationsChange(hasNotifications),
    [hasNotifications, onHasNotificationsChange],
  );

  const [isExpanded, setIsExpanded] = useState(false);
  const showAll = isExpanded || smartCards?.length === 0;
  const list = useRef<HTMLUListElement>(null);
  const limit = useCollapsedLimit(list, !showAll, updates);
  const shown = updates.slice(0, limit);
  const isCut = !showAll && hasNotifications && (shown.length < updates.length || canLoadMore);
  const isFirstLoad = !hasNotifications && (isBusy || !smartCards);

  const handleUpdate = useStableCallback((update: Update) => {
    // The changed update has no buttons, so the row takes over the focus.
    const row = list.current?.children[shown.findIndex(({ id }) => id === update.id)];
    if (row instanceof HTMLElement && row.contains(document.activeElement)) row.focus();
    replace(update);
  });

  const handleDismiss = useStableCallback((update: Update) => {
    const rows = [...(list.current?.children ?? [])] as HTMLElement[];
    const [row, ...rowsBelow] = rows.slice(shown.indexOf(update));
    for (const below of rowsBelow) playMotion(below, { translate: [`0 ${row?.offsetHeight}px`, '0 0'] });
    // The next Tab then continues at the following notification.
    if (rowsBelow[0]) rowsBelow[0].focus({ preventScroll: true });
    else onFocusLost();
    ignoreDoubleClick();
    dismiss(update);
  });

  return (
    <div className="NotificationCenterMenu" aria-busy={isFirstLoad}>
      {isCut && (
        <div className="NotificationCenterMenu__head">
          <h2>{formatMessage('AppHeaderNotifications.button.notifications')}</h2>
          <ButtonInlineText
            theme="action"
            onClick={() => {
              onFocusLost();
              setIsExpanded(true);
            }}
          >
            {formatMessage('_.buttons.see-all')}
          </ButtonInlineText>
        </div>
      )}
      {hasNotifications && (
        <ul ref={list} className="NotificationCenterMenu__list">
          {shown.map((update) => (
            <li key={update.id} tabIndex={-1}>
              <ActivityUpdate
                data={update}
                theme="notificationCenter"
                onInteract={interact}
                onUpdate={handleUpdate}
                onClose={onClose}
                onDismiss={handleDismiss}
              />
            </li>
          ))}
        </ul>
      )}
      {(isFirstLoad || ((showAll || !hasNotifications) && canLoadMore)) && (
        <LoadMoreSpinner isLoading={isBusy || !canLoadMore} onLoad={loadMore} />
      )}
      {!showAll && !isFirstLoad && smartCards && (
        <>
          <div className="NotificationCenterMenu__head">
            <h2>{formatMessage('AppHeaderNotifications.news-and-tips')}</h2>
          </div>
          {smartCards.map((card) => (
            <SmartCard key={card.card_id} data={card} onDismiss={onFocusLost} onClose={onClose} />
          ))}
        </>
      )}
      {showAll && !isBusy && !hasNotifications && !canLoadMore && (
        <Delayed ms={EMPTY_STATE_DELAY} reservesSpace>
          <ListMessage illustration={<EmptyInbox />}>
            {formatMessage('AppHeaderNotifications.noUpdates')}
          </ListMessage>
        </Delayed>
      )}
    </div>
  );
}

/** The sun sets in the shape of the header's notification button. */
function EmptyInbox() {
  return (
    <EmptyPicture>
      <rect x="98" y="38" width="84" height="84" rx="18" fill="var(--art-paper)" />
      <path d="M118 92a22 22 0 0 1 44 0z" fill="var(--art-sun)" />
      <path d="M98 92h84v12a18 18 0 0 1-18 18h-48a18 18 0 0 1-18-18z" fill="var(--art-sky-deep)" />
    </EmptyPicture>
  );
}

/**
 * Returns how many of the updates fit above the smart cards, or undefined if all are to be shown. New updates don't push
 * out the rows that are already there, because the user may be writing a reply in one of them.
 */
function useCollapsedLimit(
  list: RefObject<HTMLElement | null>,
  isCollapsed: boolean,
  updates: readonly Update[],
) {
  const [limit, setLimit] = useState<number>();
  const [lastShownId, setLastShownId] = useState<string>();
  const shownCount =
    isCollapsed && limit !== undefined
      ? Math.max(limit, updates.findIndex(({ id }) => id === lastShownId) + 1)
      : undefined;
  useLayoutEffect(() => {
    if (!isCollapsed) return;
    if (limit === undefined) {
      let height = 0;
      const fitting = [...(list.current?.children ?? [])].filter((row) => {
        height += row.clientHeight;
        return height < window.innerHeight - RESERVED_HEIGHT;
      });
      if (fitting.length < updates.length) {
        setLimit(Math.max(MIN_COLLAPSED_ROWS, fitting.length));
        return;
      }
    }
    setLastShownId(updates.slice(0, shownCount).at(-1)?.id);
  }, [list, isCollapsed, limit, updates, shownCount]);
  return shownCount;
}
