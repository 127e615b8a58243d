import { isEqual } from 'es-toolkit';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { CardCheckListItemStatus } from '../../src/model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../src/model/enums/CardCheckListStatus';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import type { TaskRecord } from '../../src/model/records/TaskRecord';
import { SYNC_LOGICS_BY_KIND } from '../../src/model/store/logics/SYNC_LOGICS';
import type { SyncItem, SyncLogic } from '../../src/model/store/logics/SyncLogic';
import type { StoreKind, StoreRecord } from '../../src/model/store/StoreRecords';
import { TYPES } from '../../src/model/store/TYPES';
import { REMOVED } from '../../src/service/storage/RecordChanges';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createRandom, type Random } from '../createRandom';
import { EditLog } from './EditLog';
import { SimulatedCloud } from './SimulatedCloud';
import { SimulatedConnection } from './SimulatedConnection';
import { SyncClient } from './SyncClient';
import { seedAccounts } from './seedAccounts';
import { writeRecord } from './writeRecord';

/** The text fields that are edited and then checked for lost edits. */
const TEXTS = {
  category: ['name'],
  label: ['name'],
  task: ['title', 'note'],
  section: ['name'],
  card: ['name', 'note'],
  cardChecklist: ['name'],
  checklistItem: ['name'],
} satisfies { [K in StoreKind]?: readonly string[] };

const PARENTS = [
  ['task', 'category', 'categoryId'],
  ['card', 'section', 'sectionId'],
  ['cardChecklist', 'card', 'cardId'],
  ['checklistItem', 'cardChecklist', 'checklistId'],
] as const;

const REMOVALS = {
  category: { isDeleted: 1 },
  task: { status: 'DONE', deleted: 1 },
  section: { status: SectionStatus.ARCHIVED },
  card: { status: CardStatus.DELETED },
  cardChecklist: { status: CardCheckListStatus.DELETED },
  checklistItem: { status: CardCheckListItemStatus.DELETED },
};

/** Timestamps are not compared, because the service returns a rejected value with a new update time. */
const TIMES = /UpdateTime$|^lastUpdateDate$/;

type Kind = keyof typeof TEXTS;
type Fields = Record<string, unknown>;

interface Device {
  name: string;
  account: TestDevice;
  connection: SimulatedConnection;
  client: SyncClient;
}

/** A randomised sync simulation. Anna (two devices) and Bob share a board over unreliable connections. */
export class RandomSyncRun {
  static async create(seed: number): Promise<RandomSyncRun> {
    const run = new RandomSyncRun(SimulatedCloud.start(), createRandom(seed));
    const origin = run._cloud.addConnection('cloud', new SimulatedConnection(run._cloud, run._random));
    const anna = await TestDevice.signIn(origin, 'anna@example.com');
    const phone = await TestDevice.signIn(origin, 'anna@example.com');
    const bob = await TestDevice.signIn(origin, 'bob@example.com');
    await seedAccounts(anna, bob);
    run._logServiceWrites();
    await run._addDevice('laptop', anna);
    await run._addDevice('phone', phone, true);
    await run._addDevice('bob', bob);
    return run;
  }

  private readonly _devices: Device[] = [];
  private readonly _editLog = new EditLog();
  private readonly _created = new Set<string>();
  private readonly _removed = new Set<string>();
  /** Maps the service's device numbers to device names. */
  private readonly _writers = new Map<number | undefined, string>();
  private _textCount = 0;

  constructor(
    private readonly _cloud: SimulatedCloud,
    private readonly _random: Random,
  ) {}

  async step(): Promise<void> {
    const { _random: random } = this;
    const device = random.pick(this._devices);
    const { client, connection } = device;
    const action = random.below(1000);
    if (action < 500) this._edit(device);
    else if (action < 560) this._create(device);
    else if (action < 620) this._move(device);
    else if (action < 640) this._remove(device);
    else if (action < 700) client.engine.sync({ allowEmpty: true });
    else if (action < 710) connection.disconnect();
    else if (action < 730) connection.setDown(random.chance(0.4));
    else if (action < 740) client.engine.setApplicationIsDeactivated();
    else if (action < 755) client.engine.setApplicationIsActiveted();
    else if (action < 760) this._restart(client, () => client.crash());
    else if (action < 765) this._restart(client, () => client.restart());
    else if (action < 768) await this._signInAgain(device);
    else if (action < 780) this._createSubTask(device);
    client.pages.deliver((count) => random.below(count));
    if (random.chance(0.3)) await this._cloud.advance(random.below(random.chance(0.05) ? 30_000 : 600));
  }

  /**
   * Makes the connections reliable, syncs, and returns the remaining differences between clients and service.
   */
  async settle(): Promise<string[]> {
    for (const { connection } of this._devices) {
      connection.failureRate = 0;
      connection.setDown(false);
    }
    let differences: string[] = [];
    for (let i = 0; i < 60; i++) {
      for (const { client } of this._devices) {
        client.pages.deliverAll();
        client.engine.sync({ allowEmpty: true });
      }
      await this._cloud.advance(2000);
      for (const { client } of this._devices) client.pages.deliverAll();
      differences = await this._findDifferences();
      if (differences.length === 0) break;
    }
    return differences;
  }

  findLosses(): string[] {
    const { records } = this._cloud.service;
    const find = (key: string) => records.write(null, (changes) => changes.findByKey(key));
    const lost = [...this._created].filter((key) => !find(key));
    const removed = [...this._created].filter(
      (key) => find(key)?.state === REMOVED && !this._removed.has(key),
    );
    return [
      ...lost.map((key) => `${key} was created but never reached the service`),
      ...removed.map((key) => `${key} was removed although no client removed it`),
      ...this._editLog.findLostEdits(),
    ];
  }

  close(): void {
    for (const { client } of this._devices) client.remove();
    this._cloud.close();
  }

  private async _addDevice(name: string, account: TestDevice, isWebSocketDisabled = false): Promise<void> {
    const connection = new SimulatedConnection(this._cloud, this._random);
    const serviceOrigin = this._cloud.addConnection(name, connection);
    const client = new SyncClient({
      token: this._startSession(name, account),
      serviceOrigin,
      isWebSocketDisabled,
    });
    this._devices.push({ name, account, connection, client });
    await this._cloud.advance(1000);
    client.pages.deliverAll();
    connection.failureRate = 0.1;
  }

  /** Logs every text value that the service stores, and which device wrote it. */
  private _logServiceWrites(): void {
    const { records } = this._cloud.service;
    // Archiving a section also archives its cards, so their removal is expected.
    records.onChange('card', (changes, card) => {
      if (changes.find('section', card.data.sectionId)?.data.status === SectionStatus.ARCHIVED)
        this._removed.add(card.key);
    });
    for (const [kind, fields] of Object.entries(TEXTS)) {
      records.onChange(kind as Kind, (_changes, record, before) => {
        for (const field of fields) {
          const value = record.data[field];
          if (value === before[field]) continue;
          const [, device] = record.stamps[field] ?? record.stamps[''] ?? [0, 0];
          this._editLog.addStored(`${record.key}/${field}`, { value, client: this._writers.get(device) });
        }
      });
    }
  }

  private async _findDifferences(): Promise<string[]> {
    const differences: string[] = [];
    for (const { name, account, client } of this._devices) {
      const reference = new TestDevice(account.origin, account.token);
      await reference.pull();
      for (const holder of [client.engine, ...client.windows]) {
        if (holder.isDirty()) differences.push(`${name} has unsynced changes`);
        differences.push(...findDifferences(holder.read(), reference).map((text) => `${name}: ${text}`));
      }
    }
    return differences;
  }

  /** Delivers pending window writes to the main process first, since losing those would be expected. */
  private _restart(client: SyncClient, restart: () => void): void {
    client.pages.deliverAll();
    restart();
  }

  /** Simulates the sign-out and new sign-in that follow a rejected token. */
  private async _signInAgain({ name, account, client }: Device): Promise<void> {
    client.pages.deliverAll();
    await client.session.logout();
    client.restart();
    client.session.login(this._startSession(name, account));
  }

  private _startSession(name: string, account: TestDevice): string {
    const { sessions } = this._cloud.service;
    const token = sessions.start(account.userId, name);
    this._writers.set(sessions.find(token)?.device, name);
    return token;
  }

  private _edit(device: Device): void {
    const kind = this._random.pick(Object.keys(TEXTS) as Kind[]);
    const window = getWindow(device, kind);
    const record = this._pick(window, kind);
    if (!record) return;
    const field = this._random.pick<string>(TEXTS[kind]);
    const value = this._createText(device);
    const seen = (record as unknown as Fields)[field];
    this._editLog.addEdit(`${kind}/${record.id}/${field}`, { client: device.name, value, seen });
    writeRecord(window, kind, record, { [field]: value });
  }

  private _create(device: Device): void {
    const [kind, parentKind, parentField] = this._random.pick(PARENTS);
    const window = getWindow(device, kind);
    const parent = this._pick(window, parentKind);
    if (!parent) return;
    const id = `${kind}-${this._createText(device).replace(' ', '-')}`;
    this._created.add(`${kind}/${id}`);
    writeRecord(window, kind, { id, [parentField]: parent.id }, {});
  }

  private _createSubTask(device: Device): void {
    const window = getWindow(device, 'task');
    const { id: parentGlobalTaskId, categoryId } = (this._pick(window, 'task') ?? {}) as Partial<TaskRecord>;
    if (!parentGlobalTaskId) return;
    const id = `task-${this._createText(device).replace(' ', '-')}`;
    this._created.add(`task/${id}`);
    writeRecord(window, 'task', { id, categoryId, parentGlobalTaskId });
  }

  /** Moves a record to another parent or toggles its state. */
  private _move(device: Device): void {
    const [kind, parentKind, parentField] = this._random.pick(PARENTS);
    const window = getWindow(device, kind);
    const record = this._pick(window, kind);
    const parent = this._pick(window, parentKind);
    if (!record || !parent) return;
    const isChecked = this._random.chance(0.5);
    const change = {
      task: { status: isChecked ? 'CHECKED' : 'UNCHECKED' },
      card: { isChecked },
      cardChecklist: { isCollapsed: Number(isChecked) },
      checklistItem: { status: isChecked ? CardCheckListItemStatus.CHECKED : CardCheckListItemStatus.ACTIVE },
    }[kind];
    const move = { [parentField]: parent.id };
    writeRecord(window, kind, record, this._random.chance(0.5) ? change : move);
  }

  private _remove(device: Device): void {
    const kind = this._random.pick(Object.keys(REMOVALS) as (keyof typeof REMOVALS)[]);
    const window = getWindow(device, kind);
    const record = this._pick(window, kind);
    // Leave some records for later steps to edit.
    if (!record || window.read()[kind].size <= 2) return;
    this._removed.add(`${kind}/${record.id}`);
    writeRecord(window, kind, record, REMOVALS[kind]);
  }

  private _pick(window: DesktopSyncPrerender, kind: StoreKind): StoreRecord | undefined {
    const records: StoreRecord[] = [...window.read()[kind].values()];
    return records.length > 0 ? this._random.pick(records) : undefined;
  }

  private _createText({ name }: Device): string {
    return `${name} ${++this._textCount}`;
  }
}

/** Each kind is edited in only one window, because a user cannot edit a record in two windows at once. */
function getWindow({ client }: Device, kind: StoreKind): DesktopSyncPrerender {
  return client.windows[kind.length % 2] as DesktopSyncPrerender;
}

/** Compares a client's records with those that the service sends to a new client. */
function findDifferences(held: ReturnType<DesktopSyncPrerender['read']>, reference: TestDevice): string[] {
  return TYPES.flatMap((kind) => {
    const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
    const records: ReadonlyMap<string, StoreRecord> = held[kind];
    const sent = reference.all(kind) as SyncItem[];
    const unknown = [...records.keys()].filter((id) => !sent.some((item) => item.id === id));
    const different = sent.flatMap((item) => {
      const record = records.get(item.id as string);
      if (!record) return [`${kind}/${item.id} is missing`];
      const expected = logic.mapModelToDto(logic.mapDtoToModel(item));
      const actual = logic.mapModelToDto(record);
      return Object.keys(expected)
        .filter((field) => !TIMES.test(field) && !isEqual(expected[field], actual[field]))
        .map(
          (field) =>
            `${kind}/${item.id}/${field} is ${JSON.stringify(actual[field])}, not ${JSON.stringify(expected[field])}`,
        );
    });
    return [...unknown.map((id) => `${kind}/${id} does not exist on the service`), ...different];
  });
}
