import { isEqual } from 'es-toolkit';
import type { StoreRecords } from '../../../model/store/StoreRecords';
import type { ServiceAccess } from '../rest/useServiceOperation';
import { changeRecord } from '../updates/changeRecord';

type Kind = 'space' | 'groceryBoard';
type Members<K extends Kind> = StoreRecords[K]['members'];

/**
 * Runs a request that changes the members of a workspace or grocery board, and writes the resulting members
 * to the store. If the stored members changed during the request they may be newer, so they are left for the
 * next sync to resolve.
 */
export async function changeMembers<K extends Kind>(
  { read, update }: ServiceAccess,
  kind: K,
  id: string,
  request: (members: Members<K>) => Promise<Members<K>>,
): Promise<Members<K>> {
  const find = () => read()[kind].get(id) as StoreRecords[K] | undefined;
  const before = (find()?.members ?? {}) as Members<K>;
  const members = await request(before);
  const record = find();
  if (record && isEqual(record.members, before)) {
    const values = { members } as Partial<StoreRecords[K]>;
    update({ [kind]: [changeRecord(kind, record, values, read().clientSyncCounter)] });
  }
  return members;
}
