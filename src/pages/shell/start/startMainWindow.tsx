import { delay } from 'es-toolkit';
import { createRoot } from 'react-dom/client';
import { logErrorBound } from '../../../base/logError';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { FEATURE_NO_LOADER } from '../../../model/config/featureFlags';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { loadApplication } from './loadApplication';

export async function startMainWindow(bridge: VelmoDesktopBridge): Promise<void> {
  initErrorReporting('main');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  if (FEATURE_NO_LOADER) root.replaceChildren();
  // The loader in index.html shows until this render. A Suspense fallback would stay for at least 300 ms.
  const [content] = await Promise.all([loadApplication(bridge), loadFont()]);
  createRoot(root).render(content);
}

/** In milliseconds. The font comes from this computer, so it is usually there before the records. */
const FONT_TIMEOUT = 3000;

/** With the font at hand, the first view is laid out once instead of twice. */
async function loadFont(): Promise<void> {
  const loading = document.fonts.load('1em "Onest Variable"').catch(logErrorBound('loadFont()', 'debug'));
  await Promise.race([loading, delay(FONT_TIMEOUT)]);
}
