import { usePageHide } from '../../kit/hooks/usePageHide';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { useSyncContext } from './SyncContext';

/**
 * Submits the text that stands in a field for new items when the field closes in mid-word: because another member has
 * archived the place or made the user a viewer, because the user opens another screen, or because Velmo quits. The
 * service returns it in a notification if the place doesn't take it any more.
 *
 * `submit` must do nothing if the text is blank or was submitted before.
 */
export function useSubmitOnLeave(submit: () => void): void {
  const { read } = useSyncContext();
  const submitUnlessSignedOut = () => {
    // After a sign-out the store is empty, and what is written to it would go to the next account.
    if (read().user.size > 0) submit();
  };
  usePageHide(submitUnlessSignedOut);
  useUnmount(submitUnlessSignedOut);
}
