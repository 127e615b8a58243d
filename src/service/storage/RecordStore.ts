import type { KindName } from '../kinds/RecordKind';
import { type ChangeRule, RecordChanges } from './RecordChanges';
import { ServiceClock } from './ServiceClock';
import type { ServiceDatabase } from './ServiceDatabase';

/** The signed-in user and the session that a request comes from. */
export interface Caller {
  readonly user: string;
  readonly session: number;
  /** Identifies the combination of user and installation, and stays the same across sessions. */
  readonly device: number;
}

/** Describes who must be notified of a transaction's changes. */
export interface Announcement {
  readonly scopes: ReadonlySet<string>;
  readonly users: ReadonlySet<string>;
  /** The session to skip, because it gets the changes in the response to its own push. */
  readonly pushingSession: number | null;
}

/**
 * Stores the records of all users. Each `write` is one transaction, after which every user with access to the
 * changed records is notified.
 */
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

  /** Registers a rule that runs after every change to a record of this kind, from any source. */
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
      const changeCount = this.database.countChanges();
      const value = work(changes);
      changes.finish((kind) => this._rulesOf(kind));
      // Persist the clock, because after a restart the system time may be earlier than the newest record. A request
      // that only reads must write nothing, or it would fail on a full disk.
      if (this.database.countChanges() > changeCount)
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
