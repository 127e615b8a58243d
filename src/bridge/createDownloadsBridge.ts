import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import type { EndedDownloadMessage } from '../model/ipc/EndedDownloadMessage';

/** Tells the page where downloaded files are. */
export function createDownloadsBridge(channel: PageChannel) {
  return Object.freeze({
    onEnd: (listener: (download: EndedDownloadMessage) => void) =>
      channel.on(DesktopIpcAction.DOWNLOAD_END, listener),
    /** Resolves to false if the system has no file manager. */
    openFolder: () => channel.request(DesktopIpcAction.DOWNLOADS_OPEN_FOLDER) as Promise<boolean>,
  });
}
