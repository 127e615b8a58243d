/*
 * Starts the page of the new task window: error reporting first, then the page objects, then the
 * React tree.
 */
import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import '../../../i18n/locale/localStrings';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { Root } from '../root/Root';
import { createPageObjects } from '../start/createPageObjects';
import { NewTaskWindow } from './NewTaskWindow';

/** Renders the small window that the global hotkey and the tray menu open. */
export async function startNewTaskWindow(bridge: VelmoDesktopBridge): Promise<void> {
  // Comes first so that a missing root element or a failure in createPageObjects happens after
  // error reporting was set up.
  initErrorReporting('new_task');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  // NewTaskWindow gets the same userSessionStorage as Root, so its refresh on showing acts on the
  // storage that the whole tree uses.
  const pageObjects = await createPageObjects(bridge);
  createRoot(root).render(
    <Root {...pageObjects}>
      <NewTaskWindow bridge={bridge} userSessionStorage={pageObjects.userSessionStorage} />
    </Root>,
  );
}
