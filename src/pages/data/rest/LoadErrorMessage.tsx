import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useSyncConnectivity } from '../store/useSyncConnectivity';

/** Like `RequestErrorMessage`, for a list that only knows that loading failed and not the error. */
export function LoadErrorMessage() {
  const { isOnline } = useSyncConnectivity();
  return <FormattedMessage id={isOnline ? '_.errors.unknown.please-try-again' : '_.errors.offline'} />;
}
