import { useNavigate } from 'react-router';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncContext } from '../../data/store/SyncContext';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { getBoardUrl, getCardUrl } from '../../navigation/routes/urls';

/** Opens the boards and cards that deep links name, without filters, which might hide them. */
export function BoardDeepLinks(): null {
  const navigate = useNavigate();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const { read } = useSyncContext();

  const openCard = (cardId: string, withActivity: boolean) => {
    const { card, section, board } = read();
    const sectionId = card.get(cardId)?.sectionId ?? '';
    const boardId = section.get(sectionId)?.boardId ?? '';
    if (!board.has(boardId)) {
      toasts.set(briefNotification('ERROR', <FormattedMessage id="_.deeplinks.taskNotFound" />));
      return;
    }
    analytics?.track(withActivity ? 'card_activity_opened' : 'card_opened', {
      extra_str1: cardId,
      extra_str2: 'deeplink',
    });
    void navigate(getCardUrl('', boardId, cardId, false, withActivity));
  };
  useDeepLink('opencard', (cardId) => openCard(cardId, false));
  useDeepLink('opencardactivity', (cardId) => openCard(cardId, true));
  useDeepLink('openboard', (id) => navigate(getBoardUrl('', id)));
  useDeepLink('openboardactivity', (id) => navigate(getBoardUrl('', id, { activityId: true })));
  useDeepLink('boardmembers', (id) => navigate(getBoardUrl('', id, { members: true })));
  useDeepLink('boardtags', (id) => navigate(getBoardUrl('', id, { tags: true })));
  return null;
}
