/*
 * Builds a DesktopSyncPrerender on a page's channel and loads it with the answer to one READ_SYNC
 * request, so that a test can query it as soon as this returns.
 */
import type { PageChannel } from '../../src/base/PageChannel';
import { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import type { SyncIpcSnapshot } from '../../src/model/store/SyncStoreSnapshot';

/** Returns a page's mirror that already holds the records. */
export function openMirror(channel: PageChannel): DesktopSyncPrerender {
  const sync = new DesktopSyncPrerender(channel);
  sync.load(channel.read(DesktopIpcAction.READ_SYNC) as SyncIpcSnapshot);
  return sync;
}
