import { notFound } from '../http/ServiceError';
import { boardPermissionsOf, spacePermissionsOf } from '../kinds/permissions';
import { KIND_NAMES, type KindName, keyOf, type RecordData } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import { HIDDEN, LIVE, REMOVED } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import type { PushedRecord } from './mergePush';

/** The `statusCode` of a record kind that was synced without an error. */
export const SYNC_SUCCESS = 0;

/** A stored record with the reader's level in its workspace or board. */
interface VisibleRow {
  readonly key: string;
  readonly kind: KindName;
  readonly state: number;
  readonly data: string;
  readonly level: string;
}

/** The texts of records, as they were stored, by kind. */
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

/** Reads records as one user may see them, with that user's own values in them. */
export class SyncReader {
  constructor(private readonly _database: ServiceDatabase) {}

  /** What changed for the user after `since`; 0 = everything live. */
  readChanges(user: string, since: number, pushed: readonly PushedRecord[] = []): SyncItems {
    const items = new SyncItems();
    const answered = new Set(pushed.map(({ kind, id }) => keyOf(kind, id)));
    const add = (row: VisibleRow) => {
      if (answered.has(row.key)) return;
      const json = row.state === HIDDEN ? asRemoved(row) : this._withOwnValues(user, row);
      if (json) items.add(row.kind, json);
    };
    // What the user may see only since then is new to the client, however old it is.
    this._database
      .all<VisibleRow>(
        `SELECT r.key, r.kind, r.state, r.data, a.level FROM access a CROSS JOIN record r
         ON r.scope = a.scope AND r.state = ${LIVE} AND r.changedAt > iif(a.grantedAt > ?2, 0, ?2)
         WHERE a.user = ?1`,
        user,
        since,
      )
      .forEach(add);
    if (since > 0) this._readGoneAndTouched(user, since).forEach(add);
    return items;
  }

  /** One record as the user sees it now, or null when it is closed to the user. */
  readRecord(user: string, key: string): { readonly state: number; readonly data: RecordData } | null {
    const row = this._database.first<VisibleRow>(
      `SELECT r.key, r.kind, r.state, r.data, a.level FROM record r
       JOIN access a ON a.scope = r.scope AND a.user = ?1 WHERE r.key = ?2`,
      user,
      key,
    );
    return row ? { state: row.state, data: JSON.parse(this._withOwnValues(user, row)) } : null;
  }

  /** As `readRecord`, for answers about what the user just made or may see anyway. */
  read(user: string, kind: KindName, id: unknown): RecordData {
    const record = this.readRecord(user, keyOf(kind, id));
    if (!record) throw notFound(kind);
    return record.data;
  }

  hasNewUserRecord(user: string, since: number): boolean {
    const sql = 'SELECT key FROM record WHERE key = ? AND changedAt > ?';
    return this._database.first(sql, keyOf('user', user), since) !== undefined;
  }

  private _readGoneAndTouched(user: string, since: number): VisibleRow[] {
    const gone = this._database.all<VisibleRow>(
      `SELECT r.key, r.kind, r.state, r.data, a.level FROM access a CROSS JOIN record r
       ON r.scope = a.scope AND r.state IN (${HIDDEN}, ${REMOVED}) AND r.changedAt > ?2
       WHERE a.user = ?1 AND a.grantedAt <= ?2`,
      user,
      since,
    );
    const touched = this._database.all<VisibleRow>(
      `SELECT r.key, r.kind, r.state, r.data, a.level FROM personal p
       JOIN record r ON r.key = p.key AND r.state = ${LIVE} AND r.changedAt <= ?2
       JOIN access a ON a.user = p.user AND a.scope = r.scope AND a.grantedAt <= ?2
       WHERE p.user = ?1 AND p.changedAt > ?2`,
      user,
      since,
    );
    return [...gone, ...touched];
  }

  private _withOwnValues(user: string, row: VisibleRow): string {
    switch (row.kind) {
      case 'card': {
        const own = this._personalOf(user, row.key);
        return extended(row.data, {
          hasUnreadActivity: false,
          unreadChatMentionCount: 0,
          ...own?.data,
          userInfoLastUpdateDate: own?.changedAt ?? null,
        });
      }
      case 'board':
        return extended(row.data, {
          boardPermissions: boardPermissionsOf(row.level, JSON.parse(row.data)),
          activityNotificationConfig: null,
          activityNotificationConfigUpdateTime: null,
          ...this._personalOf(user, row.key)?.data,
        });
      case 'space':
        return extended(row.data, {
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

/** Some kinds have no value that takes them away: clients drop them with what they lie in. */
function asRemoved({ kind, data }: VisibleRow): string | null {
  const { removal } = RECORD_KINDS[kind];
  return removal && extended(data, { [removal.field]: removal.removed });
}

function extended(json: string, values: RecordData): string {
  return `${json.slice(0, -1)},${JSON.stringify(values).slice(1)}`;
}
