/*
 * Runs one side of a sync test in a child process, chosen by the JSON in its first argument: a
 * sync engine if there is a token, otherwise the service. A service sends its origin to the parent
 * once it has started. A client sends 'ready' when its engine says so, and answers orders through
 * the same channel.
 */
import { SyncDesktop } from '../../../src/main/sync/SyncDesktop';
import { SYNC_TIMINGS, type SyncTimings } from '../../../src/main/sync/SyncTimings';
import type { StoreKind } from '../../../src/model/store/StoreRecords';
import { startService } from '../../../src/service/startService';
import { FakeSession } from '../FakeSession';
import { writeRecord } from '../writeRecord';

export interface ServiceRole {
  dataFolder: string;
}

export interface ClientRole extends ServiceRole {
  /**
   * Its presence alone makes the process a client.
   */
  token: string;
  serviceOrigin: string;
  isWebSocketDisabled: boolean;
}

export type Order =
  | { write: { kind: StoreKind; id: string; changes: object } }
  | { sync: true }
  | { read: readonly StoreKind[] }
  | { quit: true };

/** Short pauses, so that much happens in a few seconds. Time-outs stay: the machine may be slow. */
const TIMINGS: SyncTimings = { ...SYNC_TIMINGS, push: 5, retry: 20, socketReopen: 20, fallbackBase: 10 };

function runClient({ token, ...role }: ClientRole): void {
  const auth = new FakeSession(token);
  const engine = SyncDesktop.create({ ...role, auth, getClientId: () => 'client', timings: TIMINGS });
  process.on('message', (order: Order) => {
    if ('write' in order) {
      // An unknown ID starts as a bare record, so one order serves for creating and editing.
      const { kind, id, changes } = order.write;
      writeRecord(engine, kind, engine.read()[kind].get(id) ?? { id }, changes);
    } else if ('sync' in order) {
      engine.sync({ allowEmpty: true });
    } else if ('quit' in order) {
      engine.destroy();
      process.exit();
    }
    const kinds = 'read' in order ? order.read : [];
    // Write and sync orders get an empty array, which tells the parent that the order was taken,
    // not that its changes have reached the service.
    process.send?.(kinds.flatMap((kind) => [...engine.read()[kind].values()]));
  });
  engine.on('ready', () => process.send?.('ready'));
}

// What `RoleProcess` starts: the service, or the engine of one installation.
const role: ServiceRole | ClientRole = JSON.parse(process.argv[2] ?? '');
process.on('disconnect', () => process.exit());
if ('token' in role) runClient(role);
else process.send?.((await startService({ ...role, hasTestControls: true })).origin);
