import type { PageChannel } from '../base/PageChannel';
import { createVelmoDesktopBridge } from './createVelmoDesktopBridge';

/** Given by the shell to this script alone. */
declare const channel: PageChannel;

Object.defineProperty(globalThis, 'VelmoDesktopBridge', { value: createVelmoDesktopBridge(channel) });
