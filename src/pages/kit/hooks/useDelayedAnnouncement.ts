import { useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { announce } from '../utils/announce';
import { useLatest } from './useLatest';

/** In milliseconds. A user who is still typing must not hear a message for each letter. */
const PAUSE = 1000;

/**
 * Announces the message once it and its cause have stayed the same for a moment. Null stands for no message. Pass a
 * `cause` if the message also changes for other reasons, which need no announcement.
 */
export function useDelayedAnnouncement(message: string | null, cause: unknown = message): void {
  const latest = useLatest(message);
  const hasMessage = message !== null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another cause announces the message again.
  useEffect(() => {
    if (!hasMessage) return;
    const timer = setTimeout(() => latest.current && announce(latest.current), PAUSE);
    return () => clearTimeout(timer);
  }, [latest, hasMessage, cause]);
}

/** Announces how many results a search or a filter has, whenever its criteria change. Null stands for no search. */
export function useAnnounceResults(count: number | null, criteria: unknown): void {
  const { formatMessage } = useI18n();
  const getMessage = () =>
    count === 0
      ? formatMessage('AppHeaderSearch.titles.noResults')
      : formatMessage('_.announcements.results', { count });
  useDelayedAnnouncement(count === null ? null : getMessage(), criteria);
}
