import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';

/** Tells the new-task window's page when the window is shown and hidden. */
export function createDesktopNewTaskModalBridge(channel: PageChannel) {
  let isShown = false;
  channel.on(DesktopIpcAction.NEW_TASK_MODAL_SHOW, () => {
    isShown = true;
  });
  channel.on(DesktopIpcAction.NEW_TASK_MODAL_HIDE, () => {
    isShown = false;
  });
  return Object.freeze({
    /** The first show comes while the page is still starting. */
    isShown: () => isShown,
    onShow: (listener: () => void) => channel.on(DesktopIpcAction.NEW_TASK_MODAL_SHOW, listener),
    onHide: (listener: () => void) => channel.on(DesktopIpcAction.NEW_TASK_MODAL_HIDE, listener),
  });
}
