/*
 * Plays random steps on four devices against one simulated cloud and gathers what goes wrong with
 * their data. Each step lets one device act, delivers window writes, sometimes advances the fake
 * clock, and then has the referee check the devices' edits. What users change in a window goes
 * through `_write`, and requests that change data on the service go through the referee's
 * `watchRequest`, so that it can compare the two. All choices come from one seeded generator, so
 * adding or reordering a draw changes what a seed does. Closing the run ends its mocks and fake
 * timers.
 */
import crypto from 'node:crypto';
import { syncBuiltinESMExports } from 'node:module';
import { vi } from 'vitest';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import { SYNC_LOGICS_BY_KIND } from '../../src/model/store/logics/SYNC_LOGICS';
import type { SyncLogic } from '../../src/model/store/logics/SyncLogic';
import { toModel } from '../../src/model/store/logics/toModel';
import type { StoreKind, StoreRecord } from '../../src/model/store/StoreRecords';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createRandom, type Random } from '../createRandom';
import { findDifferences } from './findDifferences';
import { RandomDevice } from './RandomDevice';
import { type Choices, type Fields, PARENTS, RANDOM_KINDS } from './randomRecords';
import { SimulatedCloud } from './SimulatedCloud';
import { SimulatedConnection } from './SimulatedConnection';
import { SyncReferee } from './SyncReferee';
import { seedAccounts } from './seedAccounts';
import { writeRecord } from './writeRecord';

/**
 * The grocery board isn't listed, so moves, archiving and membership changes leave it alone.
 */
const BOARD_IDS = ['board', 'other'];
/**
 * Repeats each kind as often as its weight says, so that a uniform pick is a weighted one: a kind
 * of weight 3 fills three places. Weights must be whole numbers, because `Array` throws for a
 * fractional length.
 */
const WEIGHTED_KINDS = Object.entries(RANDOM_KINDS).flatMap(([kind, { weight }]) =>
  Array<StoreKind>(weight).fill(kind as StoreKind),
);
/** The number of records of each kind stays in this range, so that edits keep colliding in a long run. */
const [MIN_RECORDS, MAX_RECORDS] = [3, 8];
/** A device in the background polls every two minutes, and may have to wait for another such device. */
const SETTLING_TIME = 5 * 60_000;

/** A record as a window showed it at some point. */
interface Copy {
  window: DesktopSyncPrerender;
  kind: StoreKind;
  record: StoreRecord;
  /**
   * The store's `lastUpdateDate` when the copy was taken. It stays as it was while the copy is
   * held, and so tells the referee how old the user's knowledge is.
   */
  knownAt: number;
}

/**
 * A randomised sync simulation. Anna (on two devices), Bob and Cleo share two boards and a grocery board over
 * unreliable connections.
 */
export class RandomSyncRun {
  /**
   * Runs must be made here, since the constructor leaves the device list empty. The cloud starts
   * first, so the fake timers are in place before any account or client exists.
   */
  static async create(seed: number): Promise<RandomSyncRun> {
    const run = new RandomSyncRun(SimulatedCloud.start(), createRandom(seed));
    await run._setUp();
    return run;
  }

  /**
   * The order matters: index 0 provides the admin's account, and the devices from index 2 on
   * belong to Bob and Cleo.
   */
  private readonly _devices: RandomDevice[] = [];
  private readonly _referee: SyncReferee;
  private readonly _heldCopies = new Map<RandomDevice, Copy>();
  /** The window in which each device last edited each field. */
  private readonly _lastWindows = new Map<string, DesktopSyncPrerender>();
  /** The service's IDs affect the order of records, so they must be the same each time a seed is run. */
  private readonly _uuids = vi
    .spyOn(crypto, 'randomUUID')
    .mockImplementation(() => `u-u-i-d-${++this._count}`);
  /**
   * Shared by all devices, so that one device can go on with a record that another has just
   * edited.
   */
  private _lastEdited: [StoreKind, string] | undefined;
  /**
   * Numbers the mocked UUIDs, the IDs of new records and the unique values alike, so no number is
   * used twice in a run.
   */
  private _count = 0;

  /** What a device can do in one step, each with its relative frequency. */
  private readonly _actions = (
    [
      [480, (device) => this._edit(device)],
      [90, (device) => this._create(device)],
      [25, (device) => this._remove(device)],
      [20, (device) => this._useHeldCopy(device)],
      [8, (device) => this._moveToOtherBoard(device)],
      [8, (device) => this._restore(device)],
      [6, (device) => this._archiveAndRestore(device)],
      [5, (device) => this._changeMembership(device)],
      [30, ({ client }) => client.engine.sync({ allowEmpty: true })],
      [10, ({ connection }) => connection.disconnect()],
      [20, ({ connection }) => connection.setDown(this._random.chance(0.4))],
      [25, (device) => device.setFocused(this._random.chance(0.6))],
      [10, (device) => device.restart(this._random.pick(['crash', 'restart']))],
      [3, (device) => device.signInAgain()],
      [200, () => {}],
    ] satisfies [number, (device: RandomDevice) => unknown][]
  ).flatMap(([weight, action]) => Array<(device: RandomDevice) => unknown>(weight).fill(action));

  constructor(
    private readonly _cloud: SimulatedCloud,
    private readonly _random: Random,
  ) {
    // The field initialisers have already mocked `randomUUID` at this point. This call passes the
    // mock on to modules that import the function by name from the built-in module.
    syncBuiltinESMExports();
    this._referee = SyncReferee.create(_cloud.service);
  }

  /** The lost, reverted and blindly overwritten values that have been found so far. */
  get problems(): readonly string[] {
    return this._referee.problems;
  }

  async step(): Promise<void> {
    const { _random: random } = this;
    const device = random.pick(this._devices);
    await random.pick(this._actions)(device);
    device.client.pages.deliver((count) => random.below(count));
    // Time passes in about 30% of the steps, mostly by less than a second. One in twenty of these
    // waits is drawn from a range of 30 seconds instead, which is 1.5% of all steps.
    if (random.chance(0.3)) await this._cloud.advance(random.below(random.chance(0.05) ? 30_000 : 600));
    // Checks all devices and not just the one that acted, because the others may have finished
    // syncing while time passed.
    for (const each of this._devices) this._referee.closeEdits(each);
  }

  /**
   * Repairs the connections and waits, without prompting any client to sync. Returns the remaining differences
   * between the clients and the service.
   */
  async settle(): Promise<string[]> {
    for (const { connection, client } of this._devices) {
      connection.repair();
      client.pages.deliverAll();
    }
    await this._cloud.advance(SETTLING_TIME);
    const differences: string[] = [];
    for (const device of this._devices) {
      const { name, account, client, connection } = device;
      client.pages.deliverAll();
      this._referee.closeEdits(device);
      // Compares with a fresh device that has just pulled, because the store of `account` may be
      // out of date: it doesn't follow the changes made by others until it pulls.
      const reference = new TestDevice(account.origin, account.token);
      await reference.pull();
      for (const holder of [client.engine, ...client.windows]) {
        if (holder.isDirty()) differences.push(`${name} has unsynced changes`);
        differences.push(...findDifferences(holder.read(), reference).map((text) => `${name}: ${text}`));
      }
      // Makes the connection unreliable again, so that more steps can follow after settling.
      connection.failureRate = 0.1;
    }
    // The engine and the windows of a client often differ from the service in the same way, and
    // the texts name only the device, so duplicates are dropped.
    return [...new Set(differences)];
  }

  close(): void {
    for (const device of this._devices) device.close();
    // Must precede closing the cloud, whose own `syncBuiltinESMExports` call then also hands the
    // real `randomUUID` back to modules that import it by name.
    this._uuids.mockRestore();
    this._cloud.close();
  }

  private async _setUp(): Promise<void> {
    const { _cloud: cloud, _random: random } = this;
    // The accounts' REST requests get a connection of their own. The failure rates set below and
    // in `settle` apply only to the devices' connections.
    const origin = cloud.addConnection('cloud', new SimulatedConnection(cloud, random));
    const [anna, bob, cleo] = await this._referee.watchRequest(() => createTeam(origin));
    // Laptop and phone share one `TestDevice` object, so conflicts also arise between two devices
    // of the same person, and both count as the admin.
    this._devices.push(
      new RandomDevice('laptop', anna, cloud, random),
      new RandomDevice('phone', anna, cloud, random, true),
      new RandomDevice('bob', bob, cloud, random),
      new RandomDevice('cleo', cleo, cloud, random),
    );
    // Gives the clients a second for their first sync before the failure rate is raised.
    await cloud.advance(1000);
    for (const device of this._devices) {
      this._referee.addDevice(device);
      device.client.pages.deliverAll();
      device.connection.failureRate = 0.1;
    }
  }

  private _edit(device: RandomDevice): void {
    // Staying with one record makes it likely that two windows or two people edit it at the same time.
    const [kind, id] = (this._random.chance(0.4) && this._lastEdited) || [this._random.pick(WEIGHTED_KINDS)];
    // Finds nothing if the chosen window doesn't show the record, for example because the edit
    // that created it hasn't arrived there. The step then changes nothing.
    const copy = this._pickCopy(device, kind, id);
    if (!copy) return;
    this._lastEdited = [kind, copy.record.id];
    this._editField(device, copy, this._random.pick(Object.keys(RANDOM_KINDS[kind]?.fields ?? {})));
  }

  private _editField(device: RandomDevice, copy: Copy, field: string): void {
    const { window, kind, record } = copy;
    // Taken from the copy and not from the store, so for a held copy this is the value that its
    // user still sees.
    const current = (record as unknown as Fields)[field];
    const choices = this._getChoices(window, findBoardId(window, kind, record));
    const value = RANDOM_KINDS[kind]?.fields[field]?.(choices, current);
    // A generator may have nothing to offer, and writing the same value again would not be an
    // edit.
    if (value !== undefined && value !== current) this._write(device, copy, { [field]: value });
  }

  private _create(device: RandomDevice): void {
    const kind = this._random.pick(WEIGHTED_KINDS);
    const window = this._random.pick(device.client.windows);
    // A page shows a loading screen until the first sync.
    if (!window.isReady()) return;
    const values = RANDOM_KINDS[kind]?.create?.(this._getChoices(window, this._random.pick(BOARD_IDS)));
    // An undefined value means that the generator found no record to refer to, such as a parent on
    // the chosen board, so nothing is created.
    if (!values || Object.values(values).includes(undefined)) return;
    // Some generators choose the ID themselves. It may then be taken already, even by a record
    // that is no longer visible, which is why the check below looks at the whole store.
    const id = String(values.id ?? `${kind}-${++this._count}`);
    const isLimited = kind !== 'customFieldValue' && getVisible(window, kind).length >= MAX_RECORDS;
    if (isLimited || window.read()[kind].has(id)) return;
    const copy = { window, kind, record: { id } as StoreRecord, knownAt: window.read().lastUpdateDate };
    // Having `id` among the changes is what tells `_write` that the record is new.
    this._write(device, copy, { ...values, id });
  }

  private _remove(device: RandomDevice): void {
    const kind = this._random.pick(WEIGHTED_KINDS);
    const { removals } = RANDOM_KINDS[kind] ?? {};
    const copy = this._pickCopy(device, kind);
    // With four visible records one may go, with three none. Removing a parent also hides its
    // descendants, so the number of another kind can still fall below the minimum.
    if (!copy || !removals || getVisible(copy.window, kind).length <= MIN_RECORDS) return;
    this._write(device, copy, this._random.pick(removals));
  }

  /** Simulates a dialog that stays open and then renames a record which sync has replaced or removed. */
  private _useHeldCopy(device: RandomDevice): void {
    const held = this._heldCopies.get(device);
    // A restart may have replaced the windows, and a dialog doesn't outlive its window.
    if (held && device.client.windows.includes(held.window)) {
      const shown = held.window.read()[held.kind].get(held.record.id);
      const isReplaced = !shown || Number(shown.lastUpdateDate) > Number(held.record.lastUpdateDate);
      if (isReplaced) this._editField(device, held, held.kind === 'task' ? 'title' : 'name');
    }
    // A new copy replaces the held one even if that was never used. If none is found, the old one
    // stays and may be used again in a later step.
    const copy = this._pickCopy(device, this._random.pick(['task', 'label', 'section', 'card']));
    if (copy) this._heldCopies.set(device, copy);
  }

  private async _moveToOtherBoard(device: RandomDevice): Promise<void> {
    const copy = this._pickCopy(device, 'card');
    if (!copy) return;
    const { window, record } = copy;
    const boardId = BOARD_IDS.find((id) => id !== findBoardId(window, 'card', record));
    const targetSectionId = this._getChoices(window, boardId).pick('section')?.id;
    const input = { cardIds: [record.id], targetSectionId };
    const send = () => device.account.request('POST', '/me/cards/move', input);
    const { status, body } = await this._referee.watchRequest(send);
    // The service may refuse the move, for instance when the window showed an outdated state or no
    // target section was found. That is a normal outcome, and nothing is written.
    if (status === 200) await this._writeResponse(window, body[0]);
  }

  private async _restore({ account, client }: RandomDevice): Promise<void> {
    // Listing the card twice makes it twice as likely as the section.
    const kind = this._random.pick(['card', 'card', 'section']);
    const archive = await account.request(
      'GET',
      `/me/${kind}s/archive?boardId=${this._random.pick(BOARD_IDS)}`,
    );
    const archived = this._random.pick<Fields | undefined>(archive.body.data ?? []);
    if (!archived) return;
    const send = () => account.request('POST', `/me/${kind}s/restore`, { [`${kind}Id`]: archived.id });
    const { status, body } = await this._referee.watchRequest(send);
    if (status === 200 && kind === 'card') await this._writeResponse(this._random.pick(client.windows), body);
  }

  /** Writes a card from a REST response, which may arrive after later changes have. */
  private async _writeResponse(window: DesktopSyncPrerender, card: object): Promise<void> {
    await this._cloud.advance(this._random.below(1500));
    const device = this._devices.find(({ client }) => client.windows.includes(window));
    if (this._random.chance(0.5)) device?.client.pages.deliverAll();
    // Bypasses `_write`, because these values come from the service. Recorded as a user's edit,
    // they would mislead the referee.
    window.update({ card: [toModel('card', card)] });
  }

  /** Archives a whole board or section and restores it, often before all devices have learned of the first change. */
  private async _archiveAndRestore({ account }: RandomDevice): Promise<void> {
    const admin = (this._devices[0] as RandomDevice).account;
    if (this._random.chance(0.5)) {
      const boardId = this._random.pick(BOARD_IDS);
      await this._referee.watchRequest(() => admin.post('/me/boards/archive', { boardId }));
      await this._cloud.advance(this._random.below(1500));
      await this._referee.watchRequest(() => admin.post('/me/boards/restore', { boardId }));
      return;
    }
    // The push below sends a complete section from the account's own store, so that has to be
    // brought up to date first.
    await account.pull();
    const sections = account.all('section').filter(({ status }) => status === SectionStatus.ACTIVE);
    const section = this._random.pick<Fields | undefined>(sections);
    if (!section) return;
    const archived = { ...section, status: SectionStatus.ARCHIVED };
    await this._referee.watchRequest(() => account.push({ section: [archived] }));
    await this._cloud.advance(this._random.below(1500));
    const input = { sectionId: section.id };
    await this._referee.watchRequest(() => account.request('POST', '/me/sections/restore', input));
  }

  /** Bob and Cleo leave a board or become viewers, and later become members again. Anna remains the admin. */
  private async _changeMembership({ account }: RandomDevice): Promise<void> {
    const admin = (this._devices[0] as RandomDevice).account;
    // When one of Anna's devices acts, everybody gets back into both boards. For the others this
    // loop has nothing to do.
    for (const boardId of account === admin ? BOARD_IDS : []) {
      for (const { account: member } of this._devices.slice(2)) await this._admit(admin, member, boardId);
    }
    if (account === admin) return;
    const boardId = this._random.pick(BOARD_IDS);
    const members = [{ memberPuid: account.userId, permission: 'VIEWER' }];
    await this._referee.watchRequest(() =>
      this._random.chance(0.7)
        ? account.request('POST', '/me/boards/leave', { boardId })
        : admin.request('POST', '/me/boards/members/update', { boardId, members }),
    );
    // Half of the time the person stays out or a viewer, until one of Anna's devices or a later
    // step of their own readmits them.
    if (this._random.chance(0.5)) return;
    await this._cloud.advance(this._random.below(1500));
    await this._admit(admin, account, boardId);
  }

  private async _admit(admin: TestDevice, member: TestDevice, boardId: string): Promise<void> {
    // Asks the service's records directly, without a request that could fail or take time. The
    // callback only reads.
    const level = this._cloud.service.records.write(null, (changes) =>
      changes.levelOf(member.userId, `board/${boardId}`),
    );
    if (level === 'MEMBER') return;
    const members = [{ memberPuid: member.userId, permission: 'MEMBER' }];
    // Somebody with a lower level is raised by the admin, while somebody with none joins by a
    // request of their own.
    await this._referee.watchRequest(() =>
      level
        ? admin.post('/me/boards/members/update', { boardId, members })
        : member.post('/me/boards/join', { boardId }),
    );
    this._referee.noteAdmission(member.userId, boardId);
  }

  private _write(device: RandomDevice, { window, kind, record, knownAt }: Copy, changes: Fields): void {
    const fields = Object.keys(changes);
    for (const field of fields) {
      // If two windows edit the same field, the order in which they did must be the order of arrival.
      const key = `${device.name} ${record.id} ${field}`;
      // If the first window edited a title and the second one edits it now, the index is 0 and the
      // first window's writes are delivered before the new one is made.
      const index = device.client.windows.indexOf(this._lastWindows.get(key) ?? window);
      if (device.client.windows[index] !== window) device.client.pages.deliverWritesOf(index);
      this._lastWindows.set(key, window);
    }
    writeRecord(window, kind, record, changes);
    // Read back after the write, so that the referee gets the record as the window's store now
    // holds it.
    const after = window.read()[kind].get(record.id) as StoreRecord;
    this._referee.addWrite(device, {
      kind,
      before: 'id' in changes ? undefined : record,
      after,
      fields,
      knownAt,
    });
  }

  private _pickCopy({ client }: RandomDevice, kind: StoreKind, id?: string): Copy | undefined {
    const window = this._random.pick(client.windows);
    const records = getVisible(window, kind).filter((record) => id === undefined || record.id === id);
    const record = this._random.pick<StoreRecord | undefined>(records);
    return record && { window, kind, record, knownAt: window.read().lastUpdateDate };
  }

  private _getChoices(window: DesktopSyncPrerender, boardId: string | undefined): Choices {
    return {
      random: this._random,
      unique: () => ++this._count,
      pick: (kind) => {
        // Records that lead to no board fit every board. For "other", this offers the records of
        // that board and the boardless ones, but none of "board".
        const isOnBoard = (record: StoreRecord) =>
          [boardId, undefined].includes(findBoardId(window, kind, record));
        return this._random.pick(getVisible(window, kind).filter(isOnBoard)) as unknown as Fields | undefined;
      },
    };
  }
}

async function createTeam(origin: string): Promise<[anna: TestDevice, bob: TestDevice, cleo: TestDevice]> {
  const anna = await TestDevice.signIn(origin, 'anna@example.com');
  const bob = await TestDevice.signIn(origin, 'bob@example.com');
  const cleo = await TestDevice.signIn(origin, 'cleo@example.com');
  await seedAccounts(anna, bob);
  // The simulated clock starts in 2026, so these due dates don't pass during a run.
  await anna.push({ card: anna.all('card').map((card) => ({ ...card, dueDate: '2100-01-01' })) });
  const spaceId = 'space';
  await anna.post('/me/spaces/members/add', {
    spaceId,
    members: [{ memberEmail: 'cleo@example.com', permission: 'MEMBER' }],
  });
  await cleo.post('/me/boards/join', { boardId: 'board' });
  const members = [bob, cleo].map(({ userId }) => ({ memberPuid: userId, permission: 'MEMBER' }));
  await anna.post('/me/boards/create', { id: 'other', spaceId, name: 'Other', position: '9000', members });
  await anna.post('/me/grocery_boards/create', { id: 'groceries', spaceId, name: 'Groceries', members });
  for (const boardId of BOARD_IDS) {
    await anna.post('/me/custom_fields/save', {
      id: `${boardId}-cost`,
      boardId,
      name: 'Cost',
      type: 'NUMBER',
    });
    // Gives both boards a section and two tags with predictable IDs, such as "other-inbox" and
    // "other-red", so that cards can be moved and tagged on either.
    await anna.push({
      section: [{ id: `${boardId}-inbox`, boardId, name: 'Inbox' }],
      tag: ['red', 'blue'].map((name) => ({ id: `${boardId}-${name}`, boardId, name })),
    });
  }
  await anna.pull();
  // Repeated after the pull, to include cards that Anna's store didn't have the first time.
  await anna.push({ card: anna.all('card').map((card) => ({ ...card, dueDate: '2100-01-01' })) });
  return [anna, bob, cleo];
}

/** Returns the records that a screen could show: neither they nor their ancestors are removed. */
function getVisible(window: DesktopSyncPrerender, kind: StoreKind): StoreRecord[] {
  const records: StoreRecord[] = [...window.read()[kind].values()];
  return records.filter((record) => isVisible(window, kind, record));
}

/**
 * Climbs from parent to parent until a kind has none. A parent that is missing from the store
 * hides the record just like a removed one, because the next call gets undefined.
 */
function isVisible(window: DesktopSyncPrerender, kind: StoreKind, record: StoreRecord | undefined): boolean {
  if (!record || (SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic).shouldRemoveModelFromStore(record))
    return false;
  const parent = findParent(window, kind, record);
  return !parent || isVisible(window, ...parent);
}

function findBoardId(
  window: DesktopSyncPrerender,
  kind: StoreKind,
  record: StoreRecord | undefined,
): string | undefined {
  // Unlike the visibility check, this ignores whether anything on the way is removed. A chain that
  // ends at a kind other than a board gives undefined.
  if (!record || kind === 'board') return record?.id;
  const parent = findParent(window, kind, record);
  return parent && findBoardId(window, ...parent);
}

/** Returns undefined for a kind without a parent. */
function findParent(
  window: DesktopSyncPrerender,
  kind: StoreKind,
  record: StoreRecord,
): [StoreKind, StoreRecord | undefined] | undefined {
  // A kind without an entry has no `parentKind`, so the result is undefined. If only the parent
  // record is missing, the result is a pair with undefined in second place, and callers rely on
  // this difference.
  const [field = '', parentKind] = PARENTS[kind] ?? [];
  return (
    parentKind && [parentKind, window.read()[parentKind].get(String((record as unknown as Fields)[field]))]
  );
}
