/*
 * Lets the user reply from a notification: a button becomes a comment field, and after a
 * successful post it confirms for a moment that the comment was sent. The mode moves from idle to
 * editing, then to sent, and back to idle by a timer. Escape leads straight back to idle. Posting
 * goes through `useSubmitComment`, while the draft of the card keeps text that wasn't sent. A
 * separate hook tells the user if the card vanishes during a reply.
 */
import { Check, Send } from 'lucide-react';
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import { fetchSyncHttpCardAddChatActivity } from '../../../data/activity/activityRequests';
import { useServiceRequest } from '../../../data/rest/useServiceRequest';
import { useSyncContext } from '../../../data/store/SyncContext';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { RichTextEditor, richTextModule } from '../../../kit/fields/richText/RichTextEditor';
import { useLazyModule } from '../../../kit/hooks/LazyModule';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { closedPlaceNotification } from '../../closedPlaces/closedPlaceNotification';
import { CommentMentions } from './CommentMentions';
import { SendCommentButton } from './SendCommentButton';
import { useCommentDraft } from './useCommentDraft';
import { useSubmitComment } from './useSubmitComment';
import './CommentInput.css';

/** Milliseconds for which the button confirms a sent comment. */
const SENT_DURATION = 2000;

interface CommentInputProps {
  cardId: string;
  boardId: string | null;
  /**
   * Called after each posted comment, even if the field stays open because it contains new text.
   */
  onSent: () => void;
}

/** A button that turns into a comment field, for replying from a notification. */
export function CommentInput({ cardId, boardId, onSent }: CommentInputProps) {
  const { formatMessage } = useI18n();
  const postComment = useServiceRequest(fetchSyncHttpCardAddChatActivity);
  const [mode, setMode] = useState<'idle' | 'editing' | 'sent'>('idle');
  useLazyModule(richTextModule, mode === 'editing', true);
  // Belongs to the card, not to this field, so the comment field under the card's feed works with
  // the same draft.
  const draft = useCommentDraft(cardId);
  const field = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  useExplainLostReply(cardId, field);

  useEffect(() => {
    if (mode !== 'sent') return;
    const timer = setTimeout(() => setMode('idle'), SENT_DURATION);
    // Also runs if the user opens the field again within the two seconds. Without it, the old
    // timer would close that field.
    return () => clearTimeout(timer);
  }, [mode]);

  const endEditing = (nextMode: 'idle' | 'sent') => {
    // Renders synchronously, so that the field is gone and `button` is set when the next line
    // needs them.
    flushSync(() => setMode(nextMode));
    // The focus falls back to the body when the focused field is removed. If the user has already
    // moved it elsewhere, it stays there.
    if (document.activeElement === document.body) button.current?.focus();
  };
  // The comment's ID is passed on to the request, because it stays the same when a failed text is
  // sent again unchanged.
  const { submit, isSubmitting } = useSubmitComment(
    cardId,
    (items, commentId) => postComment(cardId, items, commentId),
    () => {
      // The user may have begun another comment.
      if (!field.current?.querySelector('[contenteditable]')?.textContent) endEditing('sent');
      onSent();
    },
  );

  const prompt = formatMessage('AddChatComment.addComment');
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handler only keeps clicks from the notification
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className="CommentInput" onClick={(event) => event.stopPropagation()}>
      {mode === 'editing' ? (
        <div ref={field} className="CommentInput__field">
          <RichTextEditor.Root onSubmit={submit} draft={draft}>
            <RichTextEditor.Editor placeholder={prompt} onEscape={() => endEditing('idle')} />
            <CommentMentions boardId={boardId} from={field} />
            <SendCommentButton isSubmitting={isSubmitting} />
          </RichTextEditor.Root>
        </div>
      ) : (
        <ButtonInlineText
          ref={button}
          className="CommentInput__button"
          theme="secondary"
          accessory={
            mode === 'sent' ? <Check aria-hidden /> : <Send className="rtl-mirror-icon" aria-hidden />
          }
          onClick={() => setMode('editing')}
        >
          <span dir="auto">{mode === 'sent' ? formatMessage('_.sent') : prompt}</span>
        </ButtonInlineText>
      )}
    </div>
  );
}

/** If the field disappears with the card while it contains text, says so. The card's draft keeps the text. */
function useExplainLostReply(cardId: string, field: RefObject<HTMLElement | null>): void {
  const client = useSyncContext();
  const toasts = useMiniToastNotifications();
  // The cleanup of a layout effect runs while `field` still refers to the element. After
  // unmounting, the cleanup of a passive effect would find null and miss the text.
  useLayoutEffect(() => {
    const { read } = client;
    // Remembered now, because the message needs the card after it has left the store.
    const card = read().card.get(cardId);
    return () => {
      const hasText = !!field.current?.querySelector('[contenteditable]')?.textContent;
      // The store is also empty after a sign-out.
      if (!card || !hasText || read().card.has(cardId) || read().user.size === 0) return;
      toasts.set(closedPlaceNotification('taskGone', card, client));
    };
  }, [cardId, client, field, toasts]);
}
