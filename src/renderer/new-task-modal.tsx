/*
 * Loads the shared style sheets and starts the window for a new task with the global bridge.
 */
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import type { VelmoDesktopBridge as Bridge } from '../bridge/createVelmoDesktopBridge';
import { startNewTaskWindow } from '../pages/shell/newTaskWindow/startNewTaskWindow';

declare const VelmoDesktopBridge: Bridge;

void startNewTaskWindow(VelmoDesktopBridge);
