import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import { createMember, lowerLevel, type Member } from './members';

/**
 * Remembers the permission level of everyone who has left a workspace or board. Otherwise a viewer could become
 * a member by leaving and joining again.
 */
export class FormerMembers {
  private readonly _levels: DocumentStore<{ readonly level: string }>;

  constructor(database: ServiceDatabase) {
    this._levels = new DocumentStore(database, 'formerMember');
  }

  /** Also remembers the e-mail address, because the person may come back with another account or before having one. */
  remember({ key }: StoredRecord, { publicUserId, email, permissionLevel: level }: Member): void {
    for (const id of [publicUserId, email.toLowerCase()]) this._levels.save(key, `${key} ${id}`, { level });
  }

  /**
   * Creates a member whose level nobody has chosen for them, for example because they join by a link. A former
   * member gets at most the level that they left with.
   */
  createMember(changes: RecordChanges, record: StoredRecord, user: string, level: string): Member {
    const member = createMember(changes, user, level);
    return { ...member, permissionLevel: this.limitLevel(record, member, level) };
  }

  limitLevel({ key }: StoredRecord, { publicUserId, email }: Member, level: string): string {
    const former =
      this._levels.find(`${key} ${publicUserId}`) ?? this._levels.find(`${key} ${email.toLowerCase()}`);
    return former ? lowerLevel(former.data.level, level) : level;
  }
}
