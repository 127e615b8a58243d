import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import { UserSettingsRecord } from '../../src/model/records/UserSettingsRecord';
import { mapKinds } from '../../src/model/store/mapKinds';
import { STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from '../../src/model/store/StoreRecords';
import { PageState } from '../../src/pages/data/store/PageState';
import { SyncProvider_ } from '../../src/pages/data/store/SyncProvider_';
import type { SyncUpdates } from '../../src/pages/data/updates/SyncUpdates';
import { AppCardDialogs } from '../../src/pages/shell/app/AppCardDialogs';
import { openMirror } from '../sync/openMirror';
import { createPageWrapper } from './createPageWrapper';
import { FakeDesktop } from './FakeDesktop';

/** A test's records by kind. Each record needs only an ID and the fields that the test uses. */
export type TestRecords = { readonly [K in StoreKind]?: readonly Partial<StoreRecords[K]>[] | undefined };

/** A fake main process that also serves the given records as the initial store. */
export class FakeStoreDesktop extends FakeDesktop {
  /** The updates that the page has sent, one entry per message. */
  readonly written: Partial<StoreRecords>[] = [];

  constructor(private readonly _records: TestRecords) {
    super();
  }

  /** Until this is called, the page ignores received copies of the records that it has written. */
  confirmWrites(): void {
    this.broadcast(DesktopIpcAction.SYNC_EVENT, {
      fromId: (this.written.at(-1) as { fromId: string }).fromId,
      type: 'will-update',
      event: mapKinds(() => new Map()),
      storeConfig: { lastUpdateDate: 1, clientSyncCounter: 1 },
    });
  }

  /** Simulates the main process broadcasting a sync response. */
  receive(updates: SyncUpdates, deletions: Record<string, string[]> = {}, shouldReset = false): void {
    this.broadcast(DesktopIpcAction.SYNC_EVENT, {
      fromId: 'main',
      type: 'sync',
      event: {
        config: { shouldReset },
        updates: mapKinds((kind) => new Set(updates[kind]?.map(({ id }) => id))),
        deletions: mapKinds((kind) => new Set(deletions[kind])),
      },
      storeConfig: { lastUpdateDate: 2, clientSyncCounter: 2, storeUpdates: updates },
    });
  }

  override read(message: string, parameter?: unknown): unknown {
    if (message !== DesktopIpcAction.READ_SYNC) return super.read(message, parameter);
    const records = mapKinds((kind) => {
      const RecordClass = STORE_RECORD_CLASSES[kind] as unknown as { create(source: object): { id: string } };
      return (this._records[kind] ?? []).map((source) => RecordClass.create(source));
    });
    return { ...records, lastUpdateDate: 1, clientSyncCounter: 1, isOnline: true };
  }

  override send(message: string, ...parameters: unknown[]): void {
    if (message === DesktopIpcAction.UPDATE_SYNC) this.written.push(parameters[0] as Partial<StoreRecords>);
    else super.send(message, ...parameters);
  }
}

/** Like `createPageWrapper`, with a signed-in user and a store that holds the given records. */
export async function createStoreWrapper(records: TestRecords) {
  // The store of a signed-in user always holds that user. Without one, the pages take the user for signed out.
  const desktop = new FakeStoreDesktop({ user: [{ id: 'ada' }], ...records });
  // Date detection is disabled, because these tests have no date service.
  desktop.signIn({ webConfig: UserSettingsRecord.create({ smartTypeTimeDetection: false }) });
  const sync = openMirror(desktop);
  const PageFrame = await createPageWrapper(desktop);
  return {
    desktop,
    sync,
    wrapper: ({ children }: { children?: ReactNode }) => (
      <PageFrame>
        <SyncProvider_ sync={sync}>
          <PageState>
            {children}
            <MemoryRouter>
              <AppCardDialogs />
            </MemoryRouter>
          </PageState>
        </SyncProvider_>
      </PageFrame>
    ),
  };
}
