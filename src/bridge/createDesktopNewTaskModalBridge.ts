import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

/** Notifies the new-task page when its window is about to be shown, and when it has been hidden. */
export function createDesktopNewTaskModalBridge(channel: PageChannel) {
  let isShown = false;
  channel.on(DesktopIpcAction.NEW_TASK_MODAL_SHOW, () => {
    isShown = true;
  });
  channel.on(DesktopIpcAction.NEW_TASK_MODAL_HIDE, () => {
    isShown = false;
  });
  return Object.freeze({
    /** Lets the page catch up on the first show event, which arrives while it is still starting. */
    isShown: () => isShown,
    /** Tells the main process that the form has the focus. The window is only shown after that. */
    reportReady: () => channel.send(DesktopIpcAction.NEW_TASK_MODAL_READY),
    onShow: (listener: () => void) => channel.on(DesktopIpcAction.NEW_TASK_MODAL_SHOW, listener),
    onHide: (listener: () => void) => channel.on(DesktopIpcAction.NEW_TASK_MODAL_HIDE, listener),
  });
}
