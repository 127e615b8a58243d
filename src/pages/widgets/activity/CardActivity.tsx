import { Zap } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../../kit/buttons/IconButton';
import { useDocumentVisibility } from '../../kit/hooks/useDocumentVisibility';
import { useLatest } from '../../kit/hooks/useLatest';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { ActivityDrawer, type ActivityDrawerProps } from './ActivityDrawer';
import { CardActivityEmptyState } from './CardActivityEmptyState';
import { AddChatComment } from './comment/AddChatComment';
import type { AddComment } from './comment/useSubmitComment';

/** Milliseconds for which the newest message must be shown before the card counts as read. */
const READ_DELAY = 100;

/** The props that `CardActivityConnector` provides. */
export interface CardActivityFeed
  extends Pick<
    ActivityDrawerProps,
    'data' | 'fetch' | 'forceFetch' | 'fetching' | 'fetchError' | 'canFetchMore'
  > {
  cardId: string;
  boardId: string | null;
  /** False until a new card has been synced. Nothing can be loaded or posted before that. */
  isBackendReady: boolean;
  addActivity: AddComment;
  isChatOnly: boolean;
  toggleChatOnly: () => void;
  readOnly: boolean;
}

interface CardActivityProps
  extends CardActivityFeed,
    Pick<ActivityDrawerProps, 'isVisible' | 'close' | 'isAboveBackdrop'> {
  /** Whether the comment field takes the focus when it appears. */
  isCommentFocused?: boolean | undefined;
  hasUnreadMessages: boolean;
  /** Called when the card has unread messages and the user can see them. */
  onRead: () => void;
}

/** A card's chat and activity, with the comment field. */
export function CardActivity({
  cardId,
  isBackendReady,
  addActivity,
  isChatOnly,
  toggleChatOnly,
  readOnly,
  isCommentFocused = false,
  hasUnreadMessages,
  onRead,
  ...drawerProps
}: CardActivityProps) {
  const { formatMessage } = useI18n();
  const { boardId, data, isVisible, close, fetching, fetchError, canFetchMore } = drawerProps;
  const [hasMessagesBelow, setHasMessagesBelow] = useState(false);

  const isLoaded = !fetching && !fetchError && (data.length > 0 || !canFetchMore);
  const isRead = useDocumentVisibility() && isVisible && hasUnreadMessages && isLoaded && !hasMessagesBelow;
  const latestOnRead = useLatest(onRead);
  useEffect(() => {
    if (!isRead) return;
    // The unread mark arrives before its message, which may turn out to be below the visible part.
    const timer = setTimeout(() => latestOnRead.current(), READ_DELAY);
    return () => clearTimeout(timer);
  }, [isRead, latestOnRead]);

  const toggleText = formatMessage(
    isChatOnly ? 'CardActivity.updates.showActivity' : 'CardActivity.updates.hideActivity',
  );
  return (
    <ActivityDrawer
      {...drawerProps}
      {...(!isBackendReady && { fetching: false, fetchError: false, canFetchMore: false })}
      order="asc"
      asPortal={false}
      hasCloseButton={false}
      title={formatMessage('_.chat_and_activity')}
      emptyState={<CardActivityEmptyState />}
      onHasUnreadMessagesChanged={setHasMessagesBelow}
      accessory={
        <TooltipSmallInfo text={toggleText} position="bottom-end" excludeArrow>
          <IconButton aria-label={toggleText} isOn={!isChatOnly} onClick={toggleChatOnly}>
            <Zap aria-hidden />
          </IconButton>
        </TooltipSmallInfo>
      }
      renderFooter={({ hasNewMessages, scrollToBottom }) =>
        !readOnly && (
          <AddChatComment
            key={cardId}
            cardId={cardId}
            boardId={boardId}
            autoFocus={isCommentFocused}
            readonly={!isBackendReady}
            onAdd={async (items, commentId) => {
              await addActivity(items, commentId);
              requestAnimationFrame(() => scrollToBottom());
            }}
            onEscape={close}
            hasNewMessages={hasNewMessages}
            onNewMessagesIconClick={() => scrollToBottom()}
          />
        )
      }
    />
  );
}
