/*
 * Turns a deep link with an authorization code into a request in zoomRequestAtom, whose presence
 * loads and renders the connector.
 */
import { useAtom } from 'jotai';
import { zoomRequestAtom } from '../../data/integrations/zoomRequestAtom';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';

const connectorModule = new LazyModule(() => import('../../data/integrations/ZoomConnector'));

/** Finishes connecting a Zoom account when the browser returns to the application. */
export function AppZoomConnection() {
  const [request, setRequest] = useAtom(zoomRequestAtom);
  const connector = useLazyModule(connectorModule, request !== null);
  // A link without a code changes nothing, so the connector isn't loaded for it.
  useDeepLink('connectzoom', ({ code }) => code && setRequest({ code }));
  return connector && <connector.ZoomConnector />;
}
