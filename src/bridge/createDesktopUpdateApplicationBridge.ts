/*
 * Keeps the last reported `shouldUpdate` in a closure. Each event updates it before the listeners
 * run, so a listener, which gets no argument, can read the new value from the getter.
 */
import type { PageChannel } from '../base/PageChannel';
import { DesktopUpdateApplicationConfig } from '../model/ipc/DesktopUpdateApplicationConfig';

/** Notifies the page when a new version is ready to install, and when it has been withdrawn. */
export function createDesktopUpdateApplicationBridge(channel: PageChannel) {
  const listeners = new Set<() => void>();
  let shouldUpdate = false;
  channel.on(DesktopUpdateApplicationConfig.UPDATE_READY, (event: { shouldUpdate: boolean }) => {
    ({ shouldUpdate } = event);
    for (const listener of listeners) listener();
  });
  // Sent after `channel.on`, so that a report sent in response finds the handler in place.
  channel.send(DesktopUpdateApplicationConfig.REPORT_IF_READY);
  return Object.freeze({
    get shouldUpdate() {
      return shouldUpdate;
    },
    onShouldUpdate(listener: () => void): () => void {
      listeners.add(listener);
      // A function added twice is held once in the set, so the first removal ends both
      // subscriptions.
      return () => listeners.delete(listener);
    },
    update: () => channel.send(DesktopUpdateApplicationConfig.INSTALL),
  });
}
