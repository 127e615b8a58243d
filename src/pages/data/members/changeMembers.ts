import { isEqual } from 'es-toolkit';
import type { StoreRecords } from '../../../model/store/StoreRecords';
import type { ServiceAccess } from '../rest/useServiceOperation';
import { changeRecord } from '../updates/changeRecord';

type Kind = 'space' | 'groceryBoard';
type Members<K extends Kind> = StoreRecords[K]['members'];

/**
 * Lets the service change who belongs to something, and shows the members that the request gives.
 * When others have come in meanwhile they may be the newer ones, so the next synchronisation decides.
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
