import { useAtom } from 'jotai';
import { useEffect } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { RequestErrorMessage } from '../rest/RequestErrorMessage';
import { UserAbortError, useConnectZoom, useConnectZoomHeadless } from './zoomConnection';
import { zoomRequestAtom } from './zoomRequestAtom';

/** Carries out the requests of `zoomRequestAtom`. */
export function ZoomConnector(): null {
  const [request, setRequest] = useAtom(zoomRequestAtom);
  const toasts = useMiniToastNotifications();
  const connect = useConnectZoom();
  const connectWithCode = useConnectZoomHeadless();

  const run = useStableCallback(async (code: string | undefined) => {
    try {
      await (code === undefined ? connect() : connectWithCode(code));
      const text = <FormattedMessage id="_.deeplinks.zoom-connected-sucessfully" />;
      toasts.set(briefNotification('ACTION', text));
    } catch (error) {
      if (error instanceof UserAbortError) return;
      captureException(error);
      // Any website can open a link with a code, so a refused one must not bother the user.
      if (code === undefined)
        toasts.set({ ...errorNotification(<RequestErrorMessage error={error} />), yieldsToNext: true });
    }
  });
  useEffect(() => {
    if (!request) return;
    setRequest(null);
    void run(request.code);
  }, [request, setRequest, run]);
  return null;
}
