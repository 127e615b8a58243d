import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import type { QuitAnswer, SaveStatusMessage } from '../model/ipc/SaveStatusMessage';

/** Tells the page whether the user's changes can be saved on this computer. */
export function createSaveStatusBridge(channel: PageChannel) {
  return Object.freeze({
    read: () => channel.request(DesktopIpcAction.SAVE_STATUS_READ) as Promise<SaveStatusMessage | undefined>,
    onChange: (listener: (status: SaveStatusMessage) => void) =>
      channel.on(DesktopIpcAction.SAVE_STATUS_CHANGE, listener),
    answer: (answer: QuitAnswer) => channel.send(DesktopIpcAction.SAVE_STATUS_ANSWER, answer),
  });
}
