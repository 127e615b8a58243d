import type { PageChannel } from '../base/PageChannel';
import { createVelmoDesktopBridge } from './createVelmoDesktopBridge';

/** The shell passes this variable to the bridge script. It is not a global, so pages cannot access it. */
declare const channel: PageChannel;

Object.defineProperty(globalThis, 'VelmoDesktopBridge', { value: createVelmoDesktopBridge(channel) });
