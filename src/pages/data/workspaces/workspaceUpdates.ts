/*
 * Applies edits to workspace records by binding the generic record functions to the `space` type.
 * `updateWorkspace` changes one record, and `updateWorkspaces` hands it to `updateRecords` as the
 * rule for a whole batch.
 */
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { updateRecord } from '../updates/changeRecord';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface WorkspacesUpdate {
  spaces: ReadonlyMap<string, SpaceRecord>;
  updates: Iterable<RecordEdit<'space'>>;
  clientSyncCounter: number;
}

export function updateWorkspace(update: RecordUpdate<'space'>): SpaceRecord {
  return updateRecord('space', update);
}

export function updateWorkspaces({ spaces, ...batch }: WorkspacesUpdate): {
  spaces: Map<string, SpaceRecord>;
} {
  const rules = { caller: 'updateWorkspaces', noun: 'Space', update: updateWorkspace };
  return { spaces: updateRecords(rules, { records: spaces, ...batch }) };
}
