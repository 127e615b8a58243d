/*
 * Starts either a service or a client's sync engine in its own process and connects it to the
 * parent through Node's message channel. The parent learns the service's origin, or that the
 * engine is ready, and then steers a client with commands. Each command but quit is answered with
 * one array of records.
 */
import { SyncDesktop } from '../../../src/main/sync/SyncDesktop';
import { SYNC_TIMINGS, type SyncTimings } from '../../../src/main/sync/SyncTimings';
import type { StoreKind } from '../../../src/model/store/StoreRecords';
import { startService } from '../../../src/service/startService';
import { FakeSession } from '../FakeSession';
import { writeRecord } from '../writeRecord';

export interface ServiceOptions {
  dataFolder: string;
}

export interface ClientOptions extends ServiceOptions {
  /**
   * Only clients have one, and the check at the end of the file relies on that.
   */
  token: string;
  serviceOrigin: string;
  isWebSocketDisabled: boolean;
}

export type Command =
  | { write: { kind: StoreKind; id: string; changes: object } }
  | { sync: true }
  | { read: readonly StoreKind[] }
  | { quit: true };

/** Short delays fit more syncs into a run. The timeouts keep their defaults, as the machine may be slow. */
const TIMINGS: SyncTimings = { ...SYNC_TIMINGS, push: 5, retry: 20, socketReopen: 20, fallbackBase: 10 };

function runClient({ token, ...options }: ClientOptions): void {
  const auth = new FakeSession(token);
  const engine = SyncDesktop.create({ ...options, auth, getClientId: () => 'client', timings: TIMINGS });
  process.on('message', (command: Command) => {
    if ('write' in command) {
      const { kind, id, changes } = command.write;
      // The changes apply to the record as this engine holds it now, or to a new one with just the
      // ID.
      writeRecord(engine, kind, engine.read()[kind].get(id) ?? { id }, changes);
    } else if ('sync' in command) {
      engine.sync({ allowEmpty: true });
    } else if ('quit' in command) {
      engine.destroy();
      // Quit exits before the reply below, so the parent must wait for the exit instead.
      process.exit();
    }
    const kinds = 'read' in command ? command.read : [];
    process.send?.(kinds.flatMap((kind) => [...engine.read()[kind].values()]));
  });
  engine.on('ready', () => process.send?.('ready'));
}

// The entry point of a `SyncProcess`. It runs either the service or one client's sync engine.
const options: ServiceOptions | ClientOptions = JSON.parse(process.argv[2] ?? '');
// Without this, a process could outlive a parent that ended without sending quit.
process.on('disconnect', () => process.exit());
if ('token' in options) runClient(options);
else process.send?.((await startService({ ...options, hasTestControls: true })).origin);
