import { isEqual } from 'es-toolkit';
import type { RootNode } from 'lexical';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { ActivityItem } from '../../../data/activity/ActivityUpdate';
import { useAnnounceAdded } from '../../../kit/hooks/useAnnounceAdded';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { convertFromRaw } from './convertFromRaw';

/** Posts a comment, and rejects if that fails. */
export type AddComment = (items: readonly ActivityItem[], commentId: string) => Promise<unknown>;

/** Removes spaces and empty lines at the end, such as the space after a mention. */
function trimEnd(items: readonly ActivityItem[]): readonly ActivityItem[] {
  const last = items.at(-1);
  if (last?.type !== 'text') return items;
  const text = last.text.trimEnd();
  if (text === last.text) return items;
  const others = items.slice(0, -1);
  return text ? [...others, { ...last, text }] : trimEnd(others);
}

/**
 * Returns the submit handler of a comment editor. The text stays in the editor until it has been posted. `onSent` is
 * called after that, when only what the user has typed since is left.
 */
export function useSubmitComment(cardId: string, onAdd: AddComment, onSent?: () => void) {
  const analytics = useAnalytics();
  const announceAdded = useAnnounceAdded();
  const toasts = useMiniToastNotifications();
  const [isSubmitting, setIsSubmitting] = useState(false);
  // The state would be stale for a second Enter that arrives before the next render.
  const isPending = useRef(false);
  const lastAttempt = useRef({ items: [] as readonly ActivityItem[], commentId: '' });

  const submit = async (content: RootNode, clear: () => void) => {
    const items = trimEnd(convertFromRaw(content));
    if (isPending.current || items.length === 0) return;
    isPending.current = true;
    // If only the response was lost, sending the same text again must not create a second comment.
    if (!isEqual(items, lastAttempt.current.items)) {
      lastAttempt.current = { items, commentId: crypto.randomUUID() };
    }
    setIsSubmitting(true);
    try {
      await onAdd(items, lastAttempt.current.commentId);
      lastAttempt.current = { items: [], commentId: '' };
      clear();
      const texts = items.map(({ text }) => text);
      announceAdded(texts.join('').trim());
      onSent?.();
      const mentions = items.filter(({ type }) => type === 'user');
      analytics?.track('card_comment', { extra_str1: cardId, extra_double1: mentions.length });
    } catch {
      toasts.set(briefErrorNotification(<FormattedMessage id="AddChatComment.notSent" />));
    } finally {
      isPending.current = false;
      setIsSubmitting(false);
    }
  };
  return { submit, isSubmitting };
}
