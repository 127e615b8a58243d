import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { FullWindowLoader } from './FullWindowLoader';
import { loadApplication } from './loadApplication';

/** Turns the empty page of the main window into the application. */
export async function startMainWindow(bridge: VelmoDesktopBridge): Promise<void> {
  initErrorReporting('main');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  // Not through Suspense, which would keep its loader up for 300 ms however soon the application is ready.
  const page = createRoot(root);
  page.render(<FullWindowLoader />);
  page.render(await loadApplication(bridge));
}
