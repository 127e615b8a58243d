import { type ComponentProps, type ReactNode, useEffect, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import type { ActivityUpdate as Update } from '../../data/activity/ActivityUpdate';
import { LoadFailure } from '../../data/rest/LoadFailure';
import { Drawer } from '../../kit/layout/Drawer';
import { ListMessage } from '../../kit/placeholders/ListMessage';
import type { ScrollViewHandle } from '../../kit/scroll/ScrollView';
import { LoadMoreSpinner } from './LoadMoreSpinner';
import { ActivityUpdate } from './update/ActivityUpdate';
import { useChatScroll } from './useChatScroll';
import './ActivityDrawer.css';

type DrawerProps = Pick<
  ComponentProps<typeof Drawer>,
  'isVisible' | 'close' | 'closeOnEscape' | 'accessory' | 'asPortal' | 'hasCloseButton' | 'isAboveBackdrop'
>;

interface ChatControls {
  /** Whether entries have arrived below the visible part of the feed. */
  hasNewMessages: boolean;
  scrollToBottom: () => void;
}

export interface ActivityDrawerProps extends DrawerProps {
  title?: string | undefined;
  /** The updates in the order given by `order`. */
  data: readonly Update[];
  /** With "asc" the newest update is at the bottom, and the drawer scrolls like a chat. */
  order?: 'asc' | 'desc';
  /** The board whose members' current names are shown. */
  boardId?: string | null | undefined;
  /** Loads the next page of older updates. */
  fetch: () => void;
  /** Loads again after an error. */
  forceFetch: () => void;
  fetching: boolean;
  canFetchMore: boolean;
  fetchError?: boolean | undefined;
  emptyState?: ReactNode;
  renderFooter?: ((chat: ChatControls) => ReactNode) | undefined;
  /** Called when entries arrive below the visible part of the feed, and when the user has scrolled to them. */
  onHasUnreadMessagesChanged?: (hasNewMessages: boolean) => void;
}

/** A drawer with the feed of a card or a board. It loads older updates as the user scrolls towards them. */
export function ActivityDrawer({
  data,
  order = 'desc',
  boardId,
  fetch,
  forceFetch,
  fetching,
  canFetchMore,
  fetchError = false,
  emptyState,
  renderFooter,
  onHasUnreadMessagesChanged,
  title,
  ...drawerProps
}: ActivityDrawerProps) {
  const { formatMessage } = useI18n();
  const name = title ?? formatMessage('_.activity');
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const scrollView = useRef<ScrollViewHandle>(null);
  const list = useRef<HTMLOListElement>(null);
  const isChat = order === 'asc';
  const { isVisible } = drawerProps;
  const { onScrolledToBottomChange, ...chat } = useChatScroll({
    isEnabled: isChat && isVisible,
    scrollView,
    list,
  });
  const { hasNewMessages } = chat;
  useEffect(() => onHasUnreadMessagesChanged?.(hasNewMessages), [hasNewMessages, onHasUnreadMessagesChanged]);

  const error = fetchError && <LoadFailure onRetry={() => forceFetch()} />;
  const spinner = canFetchMore && isVisible && <LoadMoreSpinner isLoading={fetching} onLoad={fetch} />;
  const oldEnd = error || spinner;
  const isEmpty = data.length === 0 && !canFetchMore && !fetchError;
  return (
    <Drawer
      {...drawerProps}
      title={name}
      className="ActivityDrawer"
      contentInnerClassName={`ActivityDrawer__content ActivityDrawer__content--${order}`}
      closeOnOutsideClick={false}
      footer={renderFooter?.(chat)}
      scrollViewRef={scrollView}
      onScrolledToBottomChange={onScrolledToBottomChange}
    >
      {isChat && oldEnd}
      {isEmpty && <ListMessage>{emptyState ?? formatMessage('ActivityDrawer.noActivity')}</ListMessage>}
      {data.length > 0 && (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard can scroll the feed only while it has the focus
        <ol ref={list} className="ActivityDrawer__list" aria-label={name} tabIndex={0}>
          {data.map((update) => (
            <li key={update.id}>
              <ActivityUpdate
                data={update}
                boardId={boardId}
                isCurrentUser={update.creator?.publicUserId === userId}
              />
            </li>
          ))}
        </ol>
      )}
      {!isChat && oldEnd}
    </Drawer>
  );
}
