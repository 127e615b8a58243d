/*
 * Loads the shared style sheets and starts the preferences window, which gets the global bridge as
 * its argument.
 */
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import type { VelmoDesktopBridge as Bridge } from '../bridge/createVelmoDesktopBridge';
import { startPreferencesWindow } from '../pages/shell/preferencesWindow/startPreferencesWindow';

declare const VelmoDesktopBridge: Bridge;

void startPreferencesWindow(VelmoDesktopBridge);
