/*
 * Loads the shared style sheets and starts the main window with the global bridge, without
 * awaiting it.
 */
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import type { VelmoDesktopBridge as Bridge } from '../bridge/createVelmoDesktopBridge';
import { startMainWindow } from '../pages/shell/start/startMainWindow';

declare const VelmoDesktopBridge: Bridge;

void startMainWindow(VelmoDesktopBridge);
