/*
 * Starts the page of the preferences window in the same order as the other windows: error
 * reporting, page objects, React tree.
 */
import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import '../../../i18n/locale/localStrings';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { PreferencesLoginItem } from '../../screens/preferences/PreferencesLoginItem';
import { PreferencesPanel } from '../../screens/preferences/PreferencesPanel';
import { Root } from '../root/Root';
import { createPageObjects } from '../start/createPageObjects';

export async function startPreferencesWindow(bridge: VelmoDesktopBridge): Promise<void> {
  initErrorReporting('preferences');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  const pageObjects = await createPageObjects(bridge);
  // Each platform except win32 takes the Mac branch, which also decides whether the login item is
  // rendered.
  const isMac = bridge.platform !== 'win32';
  // The argument is optional and passed on as it is, so PreferencesLoginItem can call this with or
  // without a new value.
  const openAtLogin = (isOn?: boolean) => bridge.ipc.openAtLogin(isOn);
  createRoot(root).render(
    <Root {...pageObjects}>
      <PreferencesPanel storage={bridge.storage} isMac={isMac}>
        {isMac && <PreferencesLoginItem openAtLogin={openAtLogin} />}
      </PreferencesPanel>
    </Root>,
  );
}
