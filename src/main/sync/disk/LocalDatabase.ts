import { existsSync, renameSync, rmSync } from 'node:fs';
import { setImmediate as waitForEvents } from 'node:timers/promises';
import { logError } from '../../../base/logError';
import { toModel } from '../../../model/store/logics/toModel';
import { mapKinds } from '../../../model/store/mapKinds';
import type { StoreKind, StoreRecord } from '../../../model/store/StoreRecords';
import type { SyncStore } from '../../../model/store/SyncStore';
import { TYPES } from '../../../model/store/TYPES';
import { digestValue } from '../digestValue';
import type { LocalEdits, RecordEdits, UnsyncedRecord } from '../LocalEdits';
import type { SyncSession } from '../SyncSession';
import { encodeRecord } from './encodeRecord';
import type { ChangedIds, LocalDatabaseAdapter } from './LocalDatabaseAdapter';
import { SqliteFile } from './SqliteFile';

/**
 * The table `record` holds the records in insertion order, and its `edits` column their unacknowledged edits.
 * `unsent` holds each signed-out user's unsynced records. `state` holds the store's counters.
 */
const SCHEMA = `
  CREATE TABLE IF NOT EXISTS record (
    kind TEXT NOT NULL, id TEXT NOT NULL, data TEXT NOT NULL, edits TEXT, UNIQUE (kind, id)
  );
  CREATE TABLE IF NOT EXISTS unsent (
    user TEXT NOT NULL, kind TEXT NOT NULL, id TEXT NOT NULL, data TEXT NOT NULL, edits TEXT NOT NULL,
    UNIQUE (user, kind, id)
  );
  CREATE TABLE IF NOT EXISTS state (name TEXT PRIMARY KEY, value TEXT NOT NULL);
`;
/** The delay before a failed write is retried, in milliseconds. */
const RETRY_WAIT = 5000;

/** Larger batches take up to three times as long, because each of their strings needs fresh memory pages. */
const READ_BATCH_SIZE = 100;

const FILE_SUFFIXES = ['', '-wal', '-shm'];

const LOG_SOURCE = 'LocalDatabase';

interface Row {
  kind: StoreKind;
  data: string;
  edits: string | null;
}

interface UnsyncedRow extends Row {
  user: string;
  id: string;
  edits: string;
}

interface State {
  userId: string | undefined;
  /** A digest of the auth token with which the records were fetched. */
  session: string | undefined;
  counters: Pick<SyncStore, 'isFirstSync' | 'lastUpdateDate' | 'clientSyncCounter' | 'lastServerSyncId'>;
}

function codeOf(error: unknown): string {
  return String((error as { code?: unknown }).code);
}

/**
 * Whether the disk is full, locked or not writable. Such errors don't mean that the file is corrupt. They come from
 * SQLite or, with codes such as "ENOSPC", from the system.
 */
function isDiskError(error: unknown): boolean {
  return /^(?:SQLITE_(?:FULL|BUSY|LOCKED|IOERR|READONLY|CANTOPEN|PERM|AUTH|NOMEM)|E[A-Z]+$)/.test(
    codeOf(error),
  );
}

function readRow({ kind, data }: Row): StoreRecord {
  return toModel(kind, JSON.parse(data));
}

function isReadable(row: Row): boolean {
  try {
    readRow(row);
    return typeof JSON.parse(row.edits ?? '').fields === 'object';
  } catch {
    return false;
  }
}

/** Reads each batch of rows as one JSON string, which is faster than fetching the rows individually. */
function* readRecords(file: SqliteFile): Generator<[StoreKind, object, RecordEdits | null][]> {
  for (let last = 0; ; ) {
    const [rows] = file.all<{ last: number; json: string | null }>(
      `SELECT max(position) AS last, group_concat('["' || kind || '",' || data || ',' || ifnull(edits, 'null') || ']') AS json
       FROM (SELECT rowid AS position, * FROM record WHERE rowid > ? ORDER BY rowid LIMIT ?)`,
      last,
      READ_BATCH_SIZE,
    );
    if (!rows?.json) return;
    last = rows.last;
    yield JSON.parse(`[${rows.json}]`);
  }
}

function readState(file: SqliteFile): State | undefined {
  const [row] = file.all<{ value: string }>("SELECT value FROM state WHERE name = 'store'");
  return row && JSON.parse(row.value);
}

/** Deleted data would otherwise remain readable in free pages and the write-ahead log. */
function eraseDeleted(file: SqliteFile): void {
  file.all('VACUUM');
  file.all('PRAGMA wal_checkpoint(TRUNCATE)');
}

/**
 * Reads the rows with unsynced edits from a possibly corrupt file. A table scan fails at the first corrupt
 * page, so the fallback gets the row IDs from the index and reads each row separately.
 */
function salvageUnsyncedRows<Found>(file: SqliteFile, table: 'record' | 'unsent'): Found[] {
  const sql = `SELECT * FROM ${table} WHERE edits IS NOT NULL`;
  const findRowIds = `SELECT rowid AS position FROM ${table} INDEXED BY sqlite_autoindex_${table}_1`;
  return (
    file.allIfReadable<Found>(sql) ??
    (file.allIfReadable<{ position: number }>(findRowIds) ?? []).flatMap(
      ({ position }) => file.allIfReadable<Found>(`${sql} AND rowid = ?`, position) ?? [],
    )
  );
}

/** Persists the store incrementally in SQLite, so that the next launch only has to fetch what has changed. */
export class LocalDatabase implements LocalDatabaseAdapter {
  private _file: SqliteFile | undefined;
  private readonly _changed = mapKinds(() => new Set<string>());
  private _savedState = '';
  private _session: string | undefined;
  /** The user whose stashed records were restored to the store. The next save deletes the stashed rows. */
  private _restoredUserId: string | undefined;
  /** True if the store was emptied but its old records could not yet be removed from the file. */
  private _isOutdated = false;
  /** The user whose records were last removed from the file. */
  private _lastUserId: string | undefined;
  /** Set while a retry of a failed write is scheduled. */
  private _retry: NodeJS.Timeout | undefined;
  private _isFailing = false;
  /** True if the file could not be opened. The next save tries again. */
  private _mustReopen = false;
  private _isDisabled = false;
  private _hasReplacedFile = false;

  constructor(
    private readonly _path: string,
    private readonly _auth: SyncSession,
    private readonly _store: SyncStore,
    private readonly _edits: LocalEdits,
    /** Called after each attempt to save, with whether all changes are on disk. */
    private readonly _onSaved: (isSaved: boolean) => void = () => {},
    /** Called when an earlier run's edits can be taken although `load` couldn't read them. */
    private readonly _onLateStash: () => void = () => {},
  ) {}

  load(): void {
    for (const _ of this._load());
  }

  async loadInSlices(): Promise<void> {
    for (const _ of this._load()) await waitForEvents();
  }

  add(changed: ChangedIds): void {
    for (const kind of TYPES) for (const id of changed[kind]) this._changed[kind].add(id);
  }

  save(): void {
    // After a failed write, wait for the retry instead of trying again on every change.
    if (!this._retry) this.saveNow();
  }

  stashUnsynced(): void {
    this.saveNow();
    for (const ids of Object.values(this._changed)) ids.clear();
    this._restoredUserId = undefined;
    this._isOutdated = true;
    this._use((file) => this._stashUnsyncedAndClear(file));
    this._savedState = '';
    this._session = this._describeSession();
  }

  takeStashed(userId: string): UnsyncedRecord[] {
    const rows = this._use((file) =>
      file.all<Row & { edits: string }>(
        'SELECT kind, data, edits FROM unsent WHERE user = ? ORDER BY rowid',
        userId,
      ),
    );
    if (!rows?.length) return [];
    this._restoredUserId = userId;
    this._savedState = '';
    return rows.filter(isReadable).map((row) => ({
      kind: row.kind,
      record: readRow(row),
      edits: JSON.parse(row.edits) as RecordEdits,
    }));
  }

  deleteLastStash(): string | undefined {
    const userId = this._lastUserId;
    if (userId === undefined) return undefined;
    this._use((file) => {
      file.run('DELETE FROM unsent WHERE user = ?', userId);
      eraseDeleted(file);
    });
    return userId;
  }

  disablePersistenceUntilReload(): void {
    this._isDisabled = true;
  }

  close(): void {
    this._saveChanges();
    clearTimeout(this._retry);
    this._isDisabled = true;
    this._file?.close();
    this._file = undefined;
  }

  private get _damagedPath(): string {
    return `${this._path}.damaged`;
  }

  /** Yields after each batch of records. */
  private *_load(): Generator<void> {
    this._session = this._describeSession();
    try {
      this._file = SqliteFile.open(this._path, SCHEMA);
      if (this._file.wasAltered) throw new Error(`${this._path} has changed since it was last used`);
      const state = readState(this._file);
      // Check the session, because a disk error at sign-out may have left the previous user's records here.
      if (this._session && state?.session === this._session) yield* this._fillStore(this._file, state);
      else this._stashUnsyncedAndClear(this._file);
    } catch (error) {
      this._store.reset();
      this._edits.clear();
      if (isDiskError(error)) this._continueWithoutDisk(error);
      else this._replaceFile(error, this._readUnsyncedRows(true));
    }
  }

  private *_fillStore(file: SqliteFile, { counters }: State): Generator<void> {
    for (const batch of readRecords(file)) {
      for (const [kind, data, edits] of batch) {
        const record = toModel(kind, data);
        this._store.set(kind, record);
        if (edits) this._edits.restore({ kind, record, edits });
      }
      yield;
    }
    Object.assign(this._store, counters);
  }

  private _stashUnsyncedAndClear(file: SqliteFile): void {
    const userId = readState(file)?.userId;
    this._lastUserId = userId ?? this._lastUserId;
    file.transact(() => {
      if (userId !== undefined) {
        file.run(
          `INSERT OR REPLACE INTO unsent SELECT ?, kind, id, data, edits FROM record
           WHERE edits IS NOT NULL ORDER BY rowid`,
          userId,
        );
      }
      file.run('DELETE FROM record');
      file.run('DELETE FROM state');
    });
    this._isOutdated = false;
    eraseDeleted(file);
    for (const suffix of FILE_SUFFIXES) rmSync(this._damagedPath + suffix, { force: true });
  }

  saveNow(): void {
    if (this._saveChanges()) this._onLateStash();
  }

  /** Returns whether it has first stashed the unsynced edits that were left in the file. */
  private _saveChanges(): boolean {
    let hasStashed = false;
    clearTimeout(this._retry);
    this._retry = undefined;
    const state = this._describeState();
    const isSaved = state === this._savedState && TYPES.every((kind) => this._changed[kind].size === 0);
    if (isSaved) {
      this._handleSaved();
      return false;
    }
    this._use((file) => {
      if (this._isOutdated) {
        this._stashUnsyncedAndClear(file);
        hasStashed = true;
      }
      file.transact(() => {
        if (this._restoredUserId) file.run('DELETE FROM unsent WHERE user = ?', this._restoredUserId);
        for (const kind of TYPES) for (const id of this._changed[kind]) this._writeRecord(file, kind, id);
        file.run("INSERT OR REPLACE INTO state VALUES ('store', ?)", state);
      });
      for (const ids of Object.values(this._changed)) ids.clear();
      this._restoredUserId = undefined;
      this._savedState = state;
      this._handleSaved();
    });
    return hasStashed;
  }

  private _describeState(): string {
    const { isFirstSync, lastUpdateDate, clientSyncCounter, lastServerSyncId } = this._store;
    const [user] = this._store.user.values();
    const counters = { isFirstSync, lastUpdateDate, clientSyncCounter, lastServerSyncId };
    return JSON.stringify({ userId: user?.id, session: this._session, counters } satisfies State);
  }

  private _describeSession(): string | undefined {
    const token = this._auth.getAuthToken();
    return token === null ? undefined : digestValue(token);
  }

  private _writeRecord(file: SqliteFile, kind: StoreKind, id: string): void {
    const record = (this._store[kind] as ReadonlyMap<string, StoreRecord>).get(id);
    if (!record) {
      file.run('DELETE FROM record WHERE kind = ? AND id = ?', kind, id);
      return;
    }
    const edits = this._edits.get(kind, id);
    file.run(
      `INSERT INTO record VALUES (?, ?, ?, ?)
       ON CONFLICT (kind, id) DO UPDATE SET data = excluded.data, edits = excluded.edits`,
      kind,
      id,
      encodeRecord(kind, record),
      edits ? JSON.stringify(edits) : null,
    );
  }

  /**
   * Runs a database operation. Rebuilds the file if it is corrupt, and schedules a retry for other errors.
   */
  private _use<Result>(work: (file: SqliteFile) => Result): Result | undefined {
    if (this._isDisabled) return undefined;
    try {
      if (this._mustReopen) this._reopen();
      return this._file && work(this._file);
    } catch (error) {
      if (/^SQLITE_(?:CORRUPT|NOTADB)/.test(codeOf(error))) this._rebuildFile(error);
      else this._retryLater(error);
      return undefined;
    }
  }

  private _retryLater(error: unknown): void {
    if (!this._isFailing) {
      logError(`Changes can't be written to disk (${codeOf(error)}): will retry`, LOG_SOURCE);
    }
    this._isFailing = true;
    this._retry ??= setTimeout(() => this.saveNow(), RETRY_WAIT).unref();
    this._onSaved(false);
  }

  private _handleSaved(): void {
    this._isFailing = false;
    this._onSaved(true);
  }

  /** The file may hold an earlier run's records, whose unsynced edits must be stashed first. */
  private _reopen(): void {
    this._file = SqliteFile.open(this._path, SCHEMA);
    this._mustReopen = false;
    this._isOutdated = true;
    this._markAllChanged();
  }

  private _markAllChanged(): void {
    this.add(mapKinds((kind) => this._store[kind].keys()));
    this._savedState = '';
  }

  private _rebuildFile(error: unknown): void {
    this._replaceFile(error, this._readUnsyncedRows(false));
    this._markAllChanged();
    this.saveNow();
  }

  private _replaceFile(cause: unknown, unsynced: readonly UnsyncedRow[]): void {
    this._file?.close();
    this._file = undefined;
    // If the replacement file is corrupt too, the disk itself is probably failing.
    if (this._hasReplacedFile) {
      this._continueWithoutDisk(cause);
      return;
    }
    this._hasReplacedFile = true;
    logError(
      `The local database is corrupt and was renamed to ${this._damagedPath}. The records are fetched from the service again.`,
      LOG_SOURCE,
    );
    try {
      for (const suffix of FILE_SUFFIXES) {
        if (existsSync(this._path + suffix)) renameSync(this._path + suffix, this._damagedPath + suffix);
      }
      this._isOutdated = false;
      const file = SqliteFile.open(this._path, SCHEMA);
      this._file = file;
      file.transact(() => {
        for (const { user, kind, id, data, edits } of unsynced) {
          file.run('INSERT OR REPLACE INTO unsent VALUES (?, ?, ?, ?, ?)', user, kind, id, data, edits);
        }
      });
    } catch (error) {
      this._continueWithoutDisk(error);
    }
  }

  /**
   * Salvages the unsynced rows from a corrupt file, because they cannot be fetched from the service again.
   */
  private _readUnsyncedRows(withRecords: boolean): UnsyncedRow[] {
    const file = this._file;
    if (!file) return [];
    const stashed = salvageUnsyncedRows<UnsyncedRow>(file, 'unsent');
    const [user] =
      file.allIfReadable<{ id: string }>("SELECT id FROM record WHERE kind = 'user'") ??
      file.allIfReadable<{ id: string }>("SELECT value ->> 'userId' AS id FROM state") ??
      [];
    const changed = withRecords && user?.id ? salvageUnsyncedRows<UnsyncedRow>(file, 'record') : [];
    return [...stashed, ...changed.map((row) => ({ ...row, user: user?.id as string }))].filter(isReadable);
  }

  private _continueWithoutDisk(error: unknown): void {
    // `_retryLater` reports the others in one line.
    if (!this._isFailing && !isDiskError(error)) logError(error, LOG_SOURCE);
    this._file?.close();
    this._file = undefined;
    this._mustReopen = true;
    this._retryLater(error);
  }
}
