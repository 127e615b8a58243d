import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { SYNC_LOGICS_BY_KIND } from '../../src/model/store/logics/SYNC_LOGICS';
import { toModel } from '../../src/model/store/logics/toModel';
import type { StoreKind } from '../../src/model/store/StoreRecords';

/** Writes changes the way pages do: stamps the fields' sync counters and marks the record as dirty. */
export function writeRecord(
  window: Pick<DesktopSyncPrerender, 'read' | 'update'>,
  kind: StoreKind,
  record: object,
  changes: object = {},
): void {
  const { clientSyncCounter } = window.read();
  const counters = SYNC_LOGICS_BY_KIND[kind].fieldsConfiguration.flatMap(({ field, syncCounter }) =>
    syncCounter && field in changes ? [[syncCounter, clientSyncCounter]] : [],
  );
  const data = { ...record, ...changes, ...Object.fromEntries(counters), dirty: 1 };
  window.update({ [kind]: [toModel(kind, data)] });
}
