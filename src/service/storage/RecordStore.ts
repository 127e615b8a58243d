import type { KindName } from '../kinds/RecordKind';
import { type ChangeRule, RecordChanges } from './RecordChanges';
import { ServiceClock } from './ServiceClock';
import type { ServiceDatabase } from './ServiceDatabase';

/** Whose request it is: a signed-in user on one of the user's sessions. */
export interface Caller {
  readonly user: string;
  readonly session: number;
  /** The same for all sessions of this user on one installation, and for no other. */
  readonly device: number;
}

/** Who has to hear of what a transaction changed. */
export interface Announcement {
  readonly scopes: ReadonlySet<string>;
  readonly users: ReadonlySet<string>;
  /** The session that learns of it by the answer to its own push. */
  readonly pushingSession: number | null;
}

/** All records of all users. Every request is one transaction, and whoever may see its changes hears of them. */
export class RecordStore {
  readonly clock: ServiceClock;
  private readonly _rules = new Map<KindName, ChangeRule[]>();

  constructor(
    readonly database: ServiceDatabase,
    private readonly _announce: (announcement: Announcement) => void,
  ) {
    const saved = database.first<{ value: string }>("SELECT value FROM setting WHERE name = 'clock'");
    this.clock = new ServiceClock(Number(saved?.value ?? 0));
  }

  /** `rule` follows every change of such a record, whoever makes it. */
  onChange(kind: KindName, rule: ChangeRule): void {
    this._rules.set(kind, [...this._rulesOf(kind), rule]);
  }

  write<Result>(
    caller: Caller | null,
    work: (changes: RecordChanges) => Result,
    { isPush = false } = {},
  ): Result {
    const changes = new RecordChanges(this.database, this.clock, caller?.user ?? null);
    const result = this.database.transact(() => {
      const value = work(changes);
      changes.finish((kind) => this._rulesOf(kind));
      // After a restart the system's clock may stand earlier than the newest record.
      this.database.run("INSERT OR REPLACE INTO setting VALUES ('clock', ?)", String(this.clock.last));
      return value;
    });
    if (changes.changedScopes.size > 0 || changes.changedUsers.size > 0) {
      this._announce({
        scopes: changes.changedScopes,
        users: changes.changedUsers,
        pushingSession: isPush && caller ? caller.session : null,
      });
    }
    return result;
  }

  private _rulesOf(kind: KindName): readonly ChangeRule[] {
    return this._rules.get(kind) ?? [];
  }
}
