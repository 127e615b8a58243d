/*
 * Loads the shared style sheets and starts the time tracker's window with the global bridge.
 */
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import type { VelmoDesktopBridge as Bridge } from '../bridge/createVelmoDesktopBridge';
import { startTimeTrackerWindow } from '../pages/shell/timeTracker/startTimeTrackerWindow';

declare const VelmoDesktopBridge: Bridge;

void startTimeTrackerWindow(VelmoDesktopBridge);
