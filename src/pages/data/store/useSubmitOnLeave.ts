import { useRef } from 'react';
import { usePageHide } from '../../kit/hooks/usePageHide';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { useSyncContext } from './SyncContext';

/**
 * Submits the text that stands in a field for new items when the field closes in mid-word: because another member has
 * archived the place or made the user a viewer, because the user opens another screen, or because Velmo quits. The
 * service returns it in a notification if the place doesn't take it any more.
 *
 * `submit` must do nothing if the text is blank or was submitted before.
 *
 * A field that stays open on Escape calls the returned function with true then, because the user has decided against the
 * text, and with false when the text changes.
 */
export function useSubmitOnLeave(submit: () => void): (isRejected: boolean) => void {
  const isRejected = useRef(false);
  const { read } = useSyncContext();
  const submitUnlessSignedOut = () => {
    // After a sign-out the store is empty, and what is written to it would go to the next account.
    if (read().user.size > 0 && !isRejected.current) submit();
  };
  usePageHide(submitUnlessSignedOut);
  useUnmount(submitUnlessSignedOut);
  return (next) => {
    isRejected.current = next;
  };
}
