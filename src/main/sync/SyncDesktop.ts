import { join } from 'node:path';
import { LocalDatabase } from './disk/LocalDatabase';
import { SyncBase } from './SyncBase';
import type { SyncSession } from './SyncSession';
import { SYNC_TIMINGS, type SyncTimings } from './SyncTimings';
import { SyncTrack } from './SyncTrack';
import { HttpSyncAdapter } from './transport/HttpSyncAdapter';
import { ServiceProbe } from './transport/ServiceProbe';
import { WebSocketSyncAdapter } from './transport/WebSocketSyncAdapter';

export interface SyncDesktopOptions {
  auth: SyncSession;
  /** Returns the ID of this installation. */
  getClientId: () => string;
  /** The scheme and host of the service. */
  serviceOrigin: string;
  /** The folder that contains the local database. */
  dataFolder: string;
  timings?: SyncTimings;
  isWebSocketDisabled?: boolean;
  /** Called after each attempt to save the records, with whether all changes are on disk. */
  onSaved?: (isSaved: boolean) => void;
}

/** The sync engine with its production dependencies: HTTP, WebSocket and the SQLite database. */
export class SyncDesktop extends SyncBase {
  static create(options: SyncDesktopOptions): SyncDesktop {
    const sync = new SyncDesktop(options);
    sync.start();
    return sync;
  }

  constructor({
    auth,
    getClientId,
    serviceOrigin,
    dataFolder,
    timings = SYNC_TIMINGS,
    isWebSocketDisabled = false,
    onSaved,
  }: SyncDesktopOptions) {
    const track = new SyncTrack();
    super({
      auth,
      track,
      timings,
      createHttpAdapter: (options) => new HttpSyncAdapter({ ...options, track, serviceOrigin, timings }),
      createWebSocketAdapter: (options) =>
        new WebSocketSyncAdapter({
          ...options,
          track,
          serviceOrigin,
          getClientId,
          timings,
          isDisabled: isWebSocketDisabled,
        }),
      createProbe: (events) => new ServiceProbe(serviceOrigin, timings, events),
      createLocalDatabase: (store, edits, onLateStash) =>
        new LocalDatabase(join(dataFolder, 'records.db'), auth, store, edits, onSaved, onLateStash),
    });
  }
}
