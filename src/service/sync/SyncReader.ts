import { notFound } from '../http/ServiceError';
import { boardPermissionsOf, spacePermissionsOf } from '../kinds/permissions';
import { KIND_NAMES, type KindName, keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { HIDDEN, LIVE, REMOVED } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import type { PushedRecord } from './PushedRecord';

/** The `statusCode` of a record kind that was synced without an error. */
export const SYNC_SUCCESS = 0;

/** If access to a scope was granted after `since`, all its changes are new to the client, however old. */
const SINCE_IN_SCOPE = 'iif(a.grantedAt > ?2, 0, ?2)';
const ID_ONLY = "json_object('id', r.data ->> 'id')";

/** A stored record with the user's permission level in the record's scope. */
interface VisibleRow {
  readonly key: string;
  readonly kind: KindName;
  readonly state: number;
  readonly data: string;
  readonly level: string;
}

/** The records of a sync response by kind. They are kept as JSON text to avoid parsing the stored rows. */
export class SyncItems {
  private readonly _items = new Map<KindName, string[]>(KIND_NAMES.map((kind) => [kind, []]));
  private _count = 0;

  get isEmpty(): boolean {
    return this._count === 0;
  }

  add(kind: KindName, json: string): void {
    this._items.get(kind)?.push(json);
    this._count++;
  }

  toJson(): string {
    const models = Array.from(
      this._items,
      ([kind, items]) => `"${kind}":{"statusCode":${SYNC_SUCCESS},"items":[${items.join()}]}`,
    );
    return `{${models.join()}}`;
  }
}

/** Reads the records that a user can access, with that user's per-user values merged in. */
export class SyncReader {
  constructor(private readonly _database: ServiceDatabase) {}

  /**
   * Returns the user's changes after `since`, or all live records if `since` is 0. The `pushed` records are
   * left out, because the caller adds them separately.
   */
  readChanges(user: string, since: number, pushed: readonly PushedRecord[] = []): SyncItems {
    const items = new SyncItems();
    const pushedKeys = new Set(pushed.map(({ kind, id }) => keyOf(kind, id)));
    const add = (row: VisibleRow) => {
      if (pushedKeys.has(row.key)) return;
      const json = row.state === HIDDEN ? asRemoved(row) : this._withPersonalValues(user, row);
      if (json) items.add(row.kind, json);
    };
    this._database
      .all<VisibleRow>(
        `SELECT r.key, r.kind, r.state, r.data, a.level FROM access a CROSS JOIN record r
         ON r.scope = a.scope AND r.state = ${LIVE} AND r.changedAt > ${SINCE_IN_SCOPE}
         WHERE a.user = ?1`,
        user,
        since,
      )
      .forEach(add);
    if (since > 0) this._readRemovedAndPersonalChanges(user, since).forEach(add);
    return items;
  }

  /** Returns the record as the user sees it, or null if it doesn't exist or the user has no access. */
  readRecord(user: string, key: string): { readonly state: number; readonly data: RecordData } | null {
    const row = this._database.first<VisibleRow>(
      `SELECT r.key, r.kind, r.state, r.data, a.level FROM record r
       JOIN access a ON a.scope = r.scope AND a.user = ?1 WHERE r.key = ?2`,
      user,
      key,
    );
    return row ? { state: row.state, data: JSON.parse(this._withPersonalValues(user, row)) } : null;
  }

  /** Like `readRecord`, but returns only the data and throws a 404 error instead of returning null. */
  read(user: string, kind: KindName, id: unknown): RecordData {
    const record = this.readRecord(user, keyOf(kind, id));
    if (!record) throw notFound(kind);
    return record.data;
  }

  hasNewUserRecord(user: string, since: number): boolean {
    const sql = 'SELECT key FROM record WHERE key = ? AND changedAt > ?';
    return this._database.first(sql, keyOf('user', user), since) !== undefined;
  }

  private _readRemovedAndPersonalChanges(user: string, since: number): VisibleRow[] {
    // A user who rejoins may still hold records that were removed meanwhile, so a newly granted scope lists
    // all its removals. Only their IDs are sent, because a new member must not read what was deleted.
    const removed = this._database.all<VisibleRow>(
      `SELECT r.key, r.kind, iif(a.grantedAt > ?2, ${HIDDEN}, r.state) AS state,
       iif(a.grantedAt > ?2, ${ID_ONLY}, r.data) AS data, a.level FROM access a CROSS JOIN record r
       ON r.scope = a.scope AND r.state IN (${HIDDEN}, ${REMOVED}) AND r.changedAt > ${SINCE_IN_SCOPE}
       WHERE a.user = ?1`,
      user,
      since,
    );
    const personal = this._database.all<VisibleRow>(
      `SELECT r.key, r.kind, r.state, r.data, a.level FROM personal p
       JOIN record r ON r.key = p.key AND r.state = ${LIVE} AND r.changedAt <= ?2
       JOIN access a ON a.user = p.user AND a.scope = r.scope AND a.grantedAt <= ?2
       WHERE p.user = ?1 AND p.changedAt > ?2`,
      user,
      since,
    );
    // These records moved to a board that the user can't access, so only their IDs are sent.
    const departed = this._database.all<VisibleRow>(
      `SELECT DISTINCT r.key, r.kind, ${HIDDEN} AS state, ${ID_ONLY} AS data, '' AS level
       FROM access a CROSS JOIN departure d ON d.scope = a.scope AND d.changedAt > ${SINCE_IN_SCOPE}
       JOIN record r ON r.key = d.key
       WHERE a.user = ?1 AND NOT EXISTS (SELECT 1 FROM access WHERE user = ?1 AND scope = r.scope)`,
      user,
      since,
    );
    return [...removed, ...departed, ...personal];
  }

  private _withPersonalValues(user: string, row: VisibleRow): string {
    switch (row.kind) {
      case 'card': {
        const personal = this._personalOf(user, row.key);
        return appendToJson(row.data, {
          hasUnreadActivity: false,
          unreadChatMentionCount: 0,
          userReminders: [],
          userRemindersUpdateTime: null,
          ...personal?.data,
          userInfoLastUpdateDate: personal?.changedAt ?? null,
        });
      }
      case 'board':
        return appendToJson(row.data, {
          boardPermissions: boardPermissionsOf(row.level, JSON.parse(row.data)),
          activityNotificationConfig: null,
          activityNotificationConfigUpdateTime: null,
          ...this._personalOf(user, row.key)?.data,
        });
      case 'space':
        return appendToJson(row.data, {
          spacePermissions: spacePermissionsOf(row.level),
          currentUserBoards: this._boardsOf(user, row.key, 'board'),
          currentUserGroceryBoards: this._boardsOf(user, row.key, 'groceryBoard'),
        });
      default:
        return row.data;
    }
  }

  private _personalOf(
    user: string,
    key: string,
  ): { readonly changedAt: number; readonly data: RecordData } | null {
    const row = this._database.first<{ changedAt: number; data: string }>(
      'SELECT changedAt, data FROM personal WHERE user = ? AND key = ?',
      user,
      key,
    );
    return row ? { changedAt: row.changedAt, data: JSON.parse(row.data) } : null;
  }

  private _boardsOf(user: string, space: string, kind: KindName): Record<string, true> {
    const rows = this._database.all<{ key: string }>(
      `SELECT r.key FROM record r JOIN access a ON a.scope = r.key AND a.user = ?
       WHERE r.parent = ? AND r.state = ${LIVE} AND r.kind = ?`,
      user,
      space,
      kind,
    );
    return Object.fromEntries(rows.map(({ key }) => [key.slice(kind.length + 1), true]));
  }
}

/**
 * Marks a hidden record as removed. Returns null for kinds without a removal field, which clients drop along
 * with their parent.
 */
function asRemoved({ kind, data }: VisibleRow): string | null {
  const { removal } = RECORD_KINDS[kind];
  return removal && appendToJson(data, { [removal.field]: removal.removedValue });
}

/** Appends values to a JSON object's text. For a duplicate key, the appended value wins when it is parsed. */
function appendToJson(json: string, values: RecordData): string {
  return `${json.slice(0, -1)},${JSON.stringify(values).slice(1)}`;
}
