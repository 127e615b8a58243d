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

/** Returns what the user has typed after `start`, which was in the editor before. */
function removeStart(
  items: readonly ActivityItem[],
  start: readonly ActivityItem[],
): readonly ActivityItem[] {
  const [last, item] = [start.at(-1), items[start.length - 1]];
  const others = items.slice(start.length);
  if (last?.type !== 'text' || item?.type !== 'text' || item.text.length <= last.text.length) return others;
  return [{ ...item, text: item.text.slice(last.text.length) }, ...others];
}

/**
 * Returns the submit handler of a comment editor. The text stays in the editor until it has been posted. Meanwhile, the
 * user can submit more comments, which are posted in turn. `onSent` is called after each, when only what the user has
 * typed since is left.
 */
export function useSubmitComment(cardId: string, onAdd: AddComment, onSent?: () => void) {
  const analytics = useAnalytics();
  const announceAdded = useAnnounceAdded();
  const toasts = useMiniToastNotifications();
  const [isSubmitting, setIsSubmitting] = useState(false);
  const lastPost = useRef<Promise<unknown>>(undefined);
  /** What is still in the editor although it has been submitted. */
  const submitted = useRef<readonly ActivityItem[]>([]);
  const failed = useRef({ items: [] as readonly ActivityItem[], commentId: '' });

  const submit = async (content: RootNode, clear: () => void) => {
    const allItems = convertFromRaw(content);
    const newItems = removeStart(allItems, submitted.current);
    const items = trimEnd(newItems);
    if (items.length === 0) return;
    submitted.current = allItems;
    // If only the response was lost, sending the same text again must not create a second comment.
    const commentId = isEqual(items, failed.current.items) ? failed.current.commentId : crypto.randomUUID();
    const post = Promise.resolve(lastPost.current).then(() => onAdd(items, commentId));
    lastPost.current = post;
    setIsSubmitting(true);
    try {
      await post;
      clear();
      submitted.current = removeStart(submitted.current, newItems);
      const texts = items.map(({ text }) => text);
      announceAdded(texts.join('').trim());
      onSent?.();
      const mentions = items.filter(({ type }) => type === 'user');
      analytics?.track('card_comment', { extra_str1: cardId, extra_double1: mentions.length });
    } catch {
      failed.current = { items, commentId };
      toasts.set(briefErrorNotification(<FormattedMessage id="AddChatComment.notSent" />));
    }
    if (lastPost.current !== post) return;
    lastPost.current = undefined;
    submitted.current = [];
    setIsSubmitting(false);
  };
  return { submit, isSubmitting };
}
