import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { FEATURE_NO_LOADER } from '../../../model/config/featureFlags';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { loadApplication } from './loadApplication';

/** Turns the empty page of the main window into the application. */
export async function startMainWindow(bridge: VelmoDesktopBridge): Promise<void> {
  initErrorReporting('main');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  if (FEATURE_NO_LOADER) root.replaceChildren();
  // The document's own loader stands until then: that of Suspense would stay for 300 ms at least.
  createRoot(root).render(await loadApplication(bridge));
}
