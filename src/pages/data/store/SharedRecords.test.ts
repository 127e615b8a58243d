/*
 * Applies the same random batches to `SharedRecords` and to a plain `Map`, and compares the two
 * for every version. The fixed seed makes a failure repeatable.
 */
import { expect, test } from 'vitest';
import { createRandom } from '../../../../test/createRandom';
import { SharedRecords } from './SharedRecords';

test('every version matches a copied Map after random changes across pages', () => {
  const random = createRandom(7);
  // 300 records fill the first page of 256 and 44 slots of the second. IDs up to `r899` then force
  // new slots and pages.
  const first = Array.from({ length: 300 }, (_, index) => ({ id: `r${index}`, value: 0 }));
  let records = SharedRecords.from(first);
  let model = new Map(first.map((record) => [record.id, record]));
  const versions = [{ records, model }];
  for (let value = 1; value <= 40; value++) {
    const ids = Array.from({ length: 30 }, () => `r${random.below(900)}`);
    // Null removes a record, and may hit an ID that was never added.
    const changes = new Map(ids.map((id) => [id, random.chance(0.3) ? null : { id, value }]));
    records = records.with(changes);
    model = new Map(model);
    for (const [id, record] of changes) record ? model.set(id, record) : model.delete(id);
    versions.push({ records, model });
    expect(records.with(changes)).toBe(records);
  }
  // Old versions are compared only after all changes, so a later `with` that altered a shared page
  // would show up here.
  for (const { records, model } of versions) {
    // `toEqual` ignores the order of entries, which can differ: a record that is removed and added
    // again returns to its old slot, while a `Map` appends it.
    expect(new Map(records)).toEqual(model);
    expect(records.size).toBe(model.size);
    for (const id of ['r0', 'r299', 'r300', 'r899']) expect(records.get(id)).toBe(model.get(id));
  }
});
