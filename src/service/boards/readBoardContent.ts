/*
 * Collects the live records of the given boards with their sections, tags and cards, each read on
 * behalf of one user.
 */
import { type KindName, keyOf, type RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { LIVE } from '../storage/RecordChanges';

/** The complete records of newly created boards, which clients insert into their store. */
export interface BoardRecords {
  readonly boards: readonly RecordData[];
  readonly sections: readonly RecordData[];
  readonly tags: readonly RecordData[];
  readonly cards: readonly RecordData[];
}

export function readBoardContent(
  { reader, database }: Service,
  user: string,
  ids: readonly string[],
): BoardRecords {
  const list = (kind: KindName): RecordData[] =>
    ids.flatMap((id) => {
      // One query serves all four kinds, because a board's own record has the board's key as its
      // scope, just like its contents. Archived records are left out.
      const sql = `SELECT key FROM record WHERE scope = ? AND state = ${LIVE} AND kind = ?`;
      const rows = database.all<{ key: string }>(sql, keyOf('board', id), kind);
      return rows.map(({ key }) => reader.readRecord(user, key)?.data ?? {});
    });
  return { boards: list('board'), sections: list('section'), tags: list('tag'), cards: list('card') };
}
