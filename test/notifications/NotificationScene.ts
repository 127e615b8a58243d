import { readSyncStore } from '../../src/bridge/readSyncStore';
import { createMainI18n } from '../../src/main/createMainI18n';
import { DesktopNotificationsManagerMain } from '../../src/main/notifications/DesktopNotificationsManagerMain';
import { mapKinds } from '../../src/model/store/mapKinds';
import type { StoreRecords } from '../../src/model/store/StoreRecords';
import { SyncEventEmitter } from '../../src/model/store/SyncEventEmitter';
import { SyncStore } from '../../src/model/store/SyncStore';
import type { RecordsByKind, SyncStoreEvents } from '../../src/model/store/SyncStoreEvents';
import { DesktopRecorder } from '../../src/platform/recorder/DesktopRecorder';
import { FakeSession } from '../sync/FakeSession';
import { SimulatedIpc } from '../sync/SimulatedIpc';

type Kind = 'task' | 'card';

/** The main process's notifications on a recorded desktop, with a store that the caller changes directly. */
export class NotificationScene {
  readonly desktop = new DesktopRecorder();
  readonly session = new FakeSession('token');
  readonly messages = new SimulatedIpc();
  readonly deepLinks: Record<string, string>[] = [];
  /** How often a click has brought the window to the front without opening a deep link. */
  broughtToFront = 0;
  private readonly _events = new SyncEventEmitter<SyncStoreEvents>();

  constructor(readonly store = new SyncStore()) {
    // The sync engine does this in the application.
    this.session.subscribe('loggedOut', () => store.reset());
  }

  start({ buttonLimit = 3, storedSwitch = '1' } = {}): DesktopNotificationsManagerMain {
    return DesktopNotificationsManagerMain.create({
      shell: {
        platform: 'win32',
        messages: this.messages,
        power: this.desktop.power,
        notificationButtonLimit: buttonLimit,
        showNotification: (options) => this.desktop.showNotification(options),
      },
      auth: this.session,
      sync: {
        read: () => readSyncStore(this.store, 0),
        on: (name, listener) => {
          this._events.on(name, listener);
          return () => this._events.off(name, listener);
        },
      },
      storage: {
        getItem: (key) =>
          key === 'velmo.user-session-storage:user-settings:notification-enabled' ? storedSwitch : null,
      },
      i18n: createMainI18n(null),
      sendDeepLink: (action) => this.deepLinks.push(Object.fromEntries(action)),
      bringToFront: () => {
        this.broughtToFront++;
      },
    });
  }

  /** Applies a local edit. Like the sync engine, it announces all dirty records. */
  edit<K extends Kind>(kind: K, changes: Partial<StoreRecords[K]> & { id: string }): void {
    const { store } = this;
    store.set(kind, { ...store[kind].get(changes.id), ...changes, dirty: 1 });
    const dirty = mapKinds(
      (each) => new Map([...store.getAllDirtyIdsOf(each)].map((id) => [id, store[each].get(id)])),
    );
    this._events.emit('will-update', {
      type: 'will-update',
      updateVersion: 0,
      ...(dirty as unknown as RecordsByKind),
    });
  }

  /** Applies a response that deletes the record, either by naming it or by replacing the store without it. */
  remove(kind: Kind, id: string, { shouldReset = false } = {}): void {
    this.store.delete(kind, id);
    this._events.emit('sync', {
      type: 'sync',
      updateVersion: 0,
      config: { shouldReset },
      deletions: mapKinds((each) => new Set(each === kind && !shouldReset ? [id] : [])),
      updates: mapKinds((each) => new Set(shouldReset ? this.store[each].keys() : [])),
    });
  }
}
