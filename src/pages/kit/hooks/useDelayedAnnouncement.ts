import { useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { announce } from '../utils/announce';
import { useLatest } from './useLatest';

/** In milliseconds. A user who is still typing must not hear a message for each letter. */
const PAUSE = 1000;

function useAnnounceAfterPause(getMessage: (() => string) | null, cause: unknown): void {
  const latest = useLatest(getMessage);
  const hasMessage = getMessage !== null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another cause announces the message again.
  useEffect(() => {
    if (!hasMessage) return;
    const timer = setTimeout(() => latest.current && announce(latest.current()), PAUSE);
    return () => clearTimeout(timer);
  }, [latest, hasMessage, cause]);
}

/** Announces the message once it has stayed the same for a moment. Null stands for no message. */
export function useDelayedAnnouncement(message: string | null): void {
  useAnnounceAfterPause(message === null ? null : () => message, message);
}

/**
 * Announces how many results a search or a filter has, once its criteria have stayed the same for a moment. Pass null
 * instead of the function while there is no search. It is called only then, so it may visit all results.
 */
export function useAnnounceResults(countResults: (() => number) | null, criteria: unknown): void {
  const { formatMessage } = useI18n();
  const getMessage = (count: number) =>
    count === 0
      ? formatMessage('AppHeaderSearch.titles.noResults')
      : formatMessage('_.announcements.results', { count });
  useAnnounceAfterPause(countResults && (() => getMessage(countResults())), criteria);
}
