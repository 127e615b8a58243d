import { isEqual } from 'es-toolkit';
import { SYNC_LOGICS_BY_KIND } from '../../src/model/store/logics/SYNC_LOGICS';
import type { SyncItem, SyncLogic } from '../../src/model/store/logics/SyncLogic';
import type { StoreKind, StoreRecord } from '../../src/model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../src/model/store/SyncStoreSnapshot';
import { TYPES } from '../../src/model/store/TYPES';
import type { TestDevice } from '../../src/service/testing/TestDevice';

/** Timestamps are not compared, because the service returns a rejected value with a new update time. */
const TIMES = /UpdateTime$|^lastUpdateDate$/;

/** Compares a client's records with those that the service has sent to a new client. */
export function findDifferences(held: SyncStoreSnapshot, reference: TestDevice): string[] {
  return TYPES.flatMap((kind) => {
    const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
    const records: ReadonlyMap<string, StoreRecord> = held[kind];
    const isShown = (item: SyncItem) =>
      !isWithoutCard(kind, item, reference) && !isEmptyValue(kind, item, reference);
    const unknown = [...records.values()].filter(
      (record) => !reference.get(kind, record.id) && isShown(logic.mapModelToDto(record)),
    );
    const different = reference
      .all(kind)
      .filter(isShown)
      .flatMap((item) => {
        const record = records.get(item.id as string);
        if (!record) return [`${kind}/${item.id} is missing`];
        const expected = logic.mapModelToDto(logic.mapDtoToModel(item));
        const actual = logic.mapModelToDto(record);
        return Object.keys(expected)
          .filter((field) => !TIMES.test(field) && !isEqual(expected[field], actual[field]))
          .map(
            (field) =>
              `${kind}/${item.id}/${field} is ${JSON.stringify(actual[field])}, not ${JSON.stringify(expected[field])}`,
          );
      });
    return [...unknown.map(({ id }) => `${kind}/${id} does not exist on the service`), ...different];
  });
}

/**
 * Clients keep custom values that they have written for a removed card, and the service keeps sending the My Day
 * entries of a board that the user has left. Both are only shown through their card, so they are compared only while it exists.
 */
function isWithoutCard(kind: StoreKind, item: SyncItem, reference: TestDevice): boolean {
  if (kind === 'customFieldValue') return !reference.get('card', item.cardId);
  const isSent = kind === 'myDayEntry' && reference.get(kind, item.id) !== undefined;
  return (
    isSent &&
    !reference.get('card', item.referencedObjectId) &&
    !reference.get('task', item.referencedObjectId)
  );
}

/** The service refuses a new custom value by returning it as empty, which looks the same as no value. */
function isEmptyValue(kind: StoreKind, item: SyncItem, reference: TestDevice): boolean {
  return kind === 'customFieldValue' && item.value === null && !reference.get(kind, item.id);
}
