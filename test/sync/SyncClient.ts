/*
 * Runs a sync engine on a temporary data folder and connects it to simulated windows through
 * in-memory IPC. The session and the options last as long as the client, but each start replaces
 * the engine, the pages and the windows, so references to the old ones must not be kept. Messages
 * still queued in the old pages are lost.
 */
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { DesktopSyncMain } from '../../src/main/sync/DesktopSyncMain';
import { SyncDesktop } from '../../src/main/sync/SyncDesktop';
import { FakeSession } from './FakeSession';
import { openMirror } from './openMirror';
import { SimulatedIpc } from './SimulatedIpc';

interface Options {
  token: string | null;
  serviceOrigin: string;
  isWebSocketDisabled?: boolean;
  windowCount?: number;
}

/** One installation of the application: a sync engine and the mirrors of its windows. */
export class SyncClient {
  readonly session: FakeSession;
  engine!: SyncDesktop;
  windows!: readonly DesktopSyncPrerender[];
  pages!: SimulatedIpc;
  private _dataFolder = mkdtempSync(join(tmpdir(), 'velmo-sync-'));

  constructor(private readonly _options: Options) {
    this.session = new FakeSession(_options.token);
    this.start();
  }

  get databasePath(): string {
    return join(this._dataFolder, 'records.db');
  }

  start(): void {
    const { serviceOrigin, isWebSocketDisabled = false, windowCount = 2 } = this._options;
    this.engine = SyncDesktop.create({
      auth: this.session,
      getClientId: () => 'client',
      serviceOrigin,
      dataFolder: this._dataFolder,
      isWebSocketDisabled,
    });
    const pages = new SimulatedIpc();
    // A read is answered at once by the handler registered at that moment, so the main side is set
    // up before any window opens.
    DesktopSyncMain.create(this.engine, this.session, pages);
    this.pages = pages;
    this.windows = Array.from({ length: windowCount }, () => openMirror(pages.open()));
  }

  stop(): void {
    this.engine.destroy();
  }

  restart(): void {
    this.stop();
    this.start();
  }

  /** Simulates a kill by restarting from a copy of the files as they are now, without a clean shutdown. */
  crash(beforeStart?: () => void): void {
    const killedFolder = this._dataFolder;
    this._dataFolder = mkdtempSync(join(tmpdir(), 'velmo-sync-'));
    // The copy is made before the engine is destroyed, so nothing that the shutdown writes gets
    // into it.
    cpSync(killedFolder, this._dataFolder, { recursive: true });
    this.engine.destroy();
    rmSync(killedFolder, { recursive: true });
    // By now `databasePath` points to the copy and no engine has opened it, so the callback can
    // still change the files.
    beforeStart?.();
    this.start();
  }

  remove(): void {
    this.stop();
    rmSync(this._dataFolder, { recursive: true, force: true });
  }
}
