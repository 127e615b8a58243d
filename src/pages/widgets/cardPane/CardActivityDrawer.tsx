import { memo } from 'react';
import { useMarkCardAsRead } from '../../data/activity/useMarkCardAsRead';
import { useReadCommentNotifications } from '../../data/notifications/useReadCommentNotifications';
import { CardActivity } from '../activity/CardActivity';
import { CardActivityConnector } from '../activity/CardActivityConnector';

interface CardActivityDrawerProps {
  cardId: string;
  boardId: string | null;
  isVisible: boolean;
  canComment: boolean;
  /** Whether the comment field takes the focus when it appears. */
  isCommentFocused?: boolean | undefined;
  /** If true, the card's unread marks are cleared once the user has seen the feed. */
  isUnread: boolean;
  onClose: () => void;
}

/** The side drawer of the card pane. It takes no card record, so that an edit of the card doesn't render the feed. */
export const CardActivityDrawer = memo(function CardActivityDrawer({
  cardId: id,
  boardId,
  isVisible,
  canComment,
  isCommentFocused,
  isUnread,
  onClose,
}: CardActivityDrawerProps) {
  const markCardAsRead = useMarkCardAsRead();
  const readNotifications = useReadCommentNotifications();
  const markAsRead = () => {
    markCardAsRead(id);
    void readNotifications(id);
  };
  return (
    <CardActivityConnector cardId={id} boardId={boardId} isVisible={isVisible} canCommentOnCards={canComment}>
      {(feed) => (
        <CardActivity
          {...feed}
          isVisible={isVisible}
          isCommentFocused={isCommentFocused}
          close={onClose}
          hasUnreadMessages={isUnread}
          onRead={markAsRead}
        />
      )}
    </CardActivityConnector>
  );
});
