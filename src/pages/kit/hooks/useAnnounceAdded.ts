import { useI18n } from '../../../i18n/useI18n';
import { announce } from '../utils/announce';
import { useStableCallback } from './useStableCallback';

/** Returns a function that announces what the user has added: its name or, for several things at once, their number. */
export function useAnnounceAdded(): (added: string | number) => void {
  const { formatMessage, formatNumber } = useI18n();
  return useStableCallback((added) => {
    const name = typeof added === 'number' ? formatNumber(added) : added;
    announce(formatMessage('_.announcements.added', { name }));
  });
}
