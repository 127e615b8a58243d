import { useAtomValue } from 'jotai';
import { X } from 'lucide-react';
import { Component, type MouseEvent, memo, type ReactNode } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { truncateText } from '../../../../base/truncateText';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { ActivityUpdateStatus } from '../../../../model/enums/ActivityUpdateStatus';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import {
  type ActivityItem,
  getActionCardId,
  type ActivityUpdate as Update,
} from '../../../data/activity/ActivityUpdate';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useSingleClick } from '../../../kit/hooks/useSingleClick';
import { TimeAgo } from '../../../kit/indicators/TimeAgo';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { classNames } from '../../../kit/utils/classNames';
import { getCardUrl } from '../../../navigation/routes/urls';
import { MAX_NAME_LENGTH } from '../../closedPlaces/closedPlaceNotification';
import { ActivityActions } from './ActivityActions';
import { ActivityText } from './ActivityText';
import './ActivityUpdate.css';

// biome-ignore lint/complexity/useRegexLiterals: the compiler's target has no literal with the `v` flag
const SINGLE_EMOJI = new RegExp('^\\p{RGI_Emoji}$', 'v');

/** The card or board that an update is about. Only files open in a new window. */
const SUBJECT_LINK = '.ActivityText__link:not([target])';

export interface ActivityUpdateProps {
  data: Update;
  /** The board whose members' current names are shown. Without it, the names stored in the update are. */
  boardId?: string | null | undefined;
  theme?: 'default' | 'notificationCenter';
  /** Whether the signed-in user is the author. */
  isCurrentUser?: boolean;
  /** Called when the user clicks the update or uses one of its actions. */
  onInteract?: (update: Update) => void;
  /** Called with the changed update after an invite request has been approved or denied. */
  onUpdate?: (update: Update) => void;
  /** Closes the surrounding popover. */
  onClose?: () => void;
  /** Adds a dismiss button. */
  onDismiss?: (update: Update) => void;
}

/** One entry of an activity feed or of the notification centre. */
export const ActivityUpdate = memo(function ActivityUpdate(props: ActivityUpdateProps) {
  return (
    <SkipIfMalformed message={`Failed to convert activity text of ${props.data.id}`}>
      <Content {...props} />
    </SkipIfMalformed>
  );
});

function Content({
  data,
  boardId = null,
  theme = 'default',
  isCurrentUser = false,
  onInteract,
  onUpdate,
  onClose,
  onDismiss,
}: ActivityUpdateProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const isNotification = theme === 'notificationCenter';
  // In notifications and in a board's feed, the text is a sentence that names the card, and quotes the comment.
  const isComment = data.isChat && !isNotification && !data.quoteText?.length;
  const isUnread = isNotification && data.status === ActivityUpdateStatus.Active;
  const author = data.creator.name ?? '';

  const interact = (action = 'update_tapped') => {
    if (isNotification)
      analytics?.track('notification_interacted', { extra_str1: data.id, extra_str2: action });
    onInteract?.(data);
  };
  const handleClick = ({ target, currentTarget }: MouseEvent<HTMLElement>) => {
    const isControl = (target as Element).closest('a, button, input, [contenteditable]') !== null;
    const opensSubject = isNotification && !isControl && !isSelectingText();
    const link = opensSubject && currentTarget.querySelector(SUBJECT_LINK);
    // The link's own click comes here too.
    if (link instanceof HTMLElement) return link.click();
    const card = data.text.find(({ type }) => type === 'card');
    if (opensSubject && card) {
      const values = { name: truncateText(card.text, MAX_NAME_LENGTH) };
      const message = <FormattedMessage id="ClosedPlace.taskGone" values={values} />;
      toasts.set({ ...briefNotification('DEFAULT', message), id: 'goneCard' });
    }
    interact();
  };
  const dismiss = () => {
    analytics?.track('notification_dismissed', { extra_str1: data.id });
    onDismiss?.(data);
  };

  const textOptions = {
    boardId,
    isViaActivity: !isNotification,
    opensChat: isNotification && data.isChat,
    onNavigate: onClose,
  };
  const text = <ActivityText items={data.text} isComment={isComment} {...textOptions} />;
  const time = <TimeAgo className="ActivityUpdate__time" date={data.creationDate} />;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the links and buttons inside serve the keyboard
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      className={classNames(
        'ActivityUpdate',
        isNotification && 'ActivityUpdate--notificationCenter',
        isCurrentUser && 'ActivityUpdate--own',
      )}
      onClick={handleClick}
    >
      <span className="ActivityUpdate__avatar" aria-hidden>
        <SharingAvatar
          name={author}
          imageUrl={data.creator.profilePicture}
          size={isNotification ? SharingAvatarSize.NOTIFICATION_CENTER : SharingAvatarSize.ACTIVITY_UPDATE}
        />
      </span>
      <div className="ActivityUpdate__body">
        {isComment ? (
          <>
            <p>
              <bdi className="ActivityUpdate__author" data-private="lipsum">
                {author}
              </bdi>{' '}
              {time}
            </p>
            <p className={isSingleEmoji(data.text) ? 'ActivityUpdate__emoji' : 'ActivityUpdate__comment'}>
              {text}
            </p>
          </>
        ) : (
          <p>
            {text} {!isNotification && time}
          </p>
        )}
        {!!data.quoteText?.length && (
          <SkipIfMalformed message={`Failed to convert activity quote text of ${data.id}`}>
            <Quote
              cardId={
                getActionCardId(data.actions?.find(({ type }) => type === 'comment')) ??
                data.text.find(({ type }) => type === 'card')?.id ??
                null
              }
              onOpen={() => {
                onClose?.();
                interact('comment');
              }}
            >
              <ActivityText items={data.quoteText} isComment {...textOptions} />
            </Quote>
          </SkipIfMalformed>
        )}
        {isNotification && <p>{time}</p>}
        {!!data.actions?.length && (
          <ActivityActions update={data} onInteract={interact} onUpdate={onUpdate} onClose={onClose} />
        )}
      </div>
      {isUnread && (
        <span className="ActivityUpdate__dot" role="img" aria-label={formatMessage('_.filters.unread')} />
      )}
      {onDismiss && (
        <IconButton
          className="ActivityUpdate__dismiss"
          size="small"
          aria-label={formatMessage('_.buttons.dismiss')}
          onClick={dismiss}
          onClickOptions={{ stopPropagation: true }}
        >
          <X aria-hidden />
        </IconButton>
      )}
    </div>
  );
}

/** Whether the click that is being handled ended a selection of text by dragging or a double click. */
function isSelectingText(): boolean {
  return getSelection()?.isCollapsed === false;
}

function isSingleEmoji(items: readonly ActivityItem[]): boolean {
  return items.length === 1 && SINGLE_EMOJI.test(items[0]?.text.trim() ?? '');
}

interface QuoteProps {
  cardId: string | null;
  onOpen: () => void;
  children: ReactNode;
}

/** A quoted comment, or a text that could not be saved. A click opens the card's chat, but the text can be selected. */
function Quote({ cardId, onOpen, children }: QuoteProps) {
  const navigate = useNavigate();
  const { search } = useLocation();
  const boardId = useAtomValue(boardSelectors.idByCardId(cardId ?? ''));
  const openUnlessDoubleClick = useSingleClick(() => {
    if (!cardId || !boardId) return;
    onOpen();
    void navigate(getCardUrl(search, boardId, cardId, false, true));
  });
  const handleClick = (event: MouseEvent) => {
    if (!cardId || !boardId || isSelectingText() || (event.target as Element).closest('a')) return;
    event.stopPropagation();
    openUnlessDoubleClick();
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the card's name in the sentence above is a link to the card
    <blockquote className="ActivityUpdate__quote" data-opens-card={!!boardId} onClick={handleClick}>
      {children}
    </blockquote>
  );
}

/** Renders nothing if its children throw, so that one malformed update doesn't take the whole feed down. */
class SkipIfMalformed extends Component<{ message: string; children: ReactNode }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown): void {
    VelmoErrorReporter.captureMessage(this.props.message, 'error');
    VelmoErrorReporter.captureException(error);
  }

  override render(): ReactNode {
    return this.state.hasFailed ? null : this.props.children;
  }
}
