import { useI18n } from '../../../i18n/useI18n';
import { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import { captureException } from '../../../model/utils/captureException';
import { useSyncUpdateUsers } from '../account/useSyncUpdateUsers';
import { type ActivityUpdate, getActionCardId } from '../activity/ActivityUpdate';
import { useSyncContext } from '../store/SyncContext';
import { useSyncNotificationCenter } from './useSyncNotificationCenter';

const isCommentOn = ({ isChat, actions }: ActivityUpdate, cardId: string) =>
  isChat && !!actions?.some((action) => getActionCardId(action) === cardId);

/**
 * Returns a function that marks the latest notifications about comments on a card as read, for a user who has read the
 * comments in the card. Unless other notifications are unread, it also clears the user's unread flag.
 */
export function useReadCommentNotifications(): (cardId: string) => Promise<void> {
  const { locale } = useI18n();
  const { fetch, changeStatus } = useSyncNotificationCenter();
  const { getRecords } = useSyncContext();
  const updateUsers = useSyncUpdateUsers();
  return async (cardId) => {
    const getUser = () => getRecords('user').list[0];
    const user = getUser();
    try {
      const { data } = await fetch({ locale });
      const unread = data.filter(({ status }) => status === ActivityUpdateStatus.Active);
      const read = unread.filter((update) => isCommentOn(update, cardId));
      if (read.length === 0) return;
      await changeStatus({
        userUpdateIds: read.map(({ id }) => id),
        status: ActivityUpdateStatus.Interacted,
      });
      // Another notification may have arrived meanwhile, which sets the flag again in a new record.
      if (user?.hasUnreadNotifications && user === getUser() && read.length === unread.length)
        updateUsers([{ id: user.id, key: 'hasUnreadNotifications', value: false }]);
    } catch (error) {
      // The notifications only stay unread.
      captureException(error);
    }
  };
}
