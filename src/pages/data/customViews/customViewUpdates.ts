/*
 * Creates and edits custom view records, and leaves storing them to the caller. Batches run
 * through updateRecords with updateCustomView as the rule for a single record, plus rules on
 * deleted views and names.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import { updateRecord } from '../updates/changeRecord';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isCustomViewNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

/**
 * A caller that needs to know the ID beforehand can pass one; otherwise a new one is generated.
 */
interface NewCustomView extends Pick<CustomViewRecord, 'spaceId' | 'name' | 'metadata'> {
  customViews: Iterable<CustomViewRecord>;
  id?: string;
}

interface CustomViewsUpdate {
  userCustomViews: ReadonlyMap<string, CustomViewRecord>;
  updates: Iterable<RecordEdit<'userCustomView'>>;
  clientSyncCounter: number;
}

/** Creates a view positioned after all other views. Throws if the name is invalid. */
export function createCustomView({
  customViews,
  spaceId,
  name,
  metadata,
  id = createGlobalModelId('uuid4'),
}: NewCustomView): CustomViewRecord {
  assertNameValid('createCustomView', name, isCustomViewNameValid);
  // Deleted views are left out, so only the active ones determine the new position.
  const active = [...customViews].filter(({ status }) => status === CustomViewStatus.ACTIVE);
  return CustomViewRecord.create({
    id,
    spaceId,
    name,
    metadata,
    position: getLastPosition(active),
    dirty: 1,
  });
}

export function updateCustomView(update: RecordUpdate<'userCustomView'>): CustomViewRecord {
  return updateRecord('userCustomView', update);
}

export function updateCustomViews({ userCustomViews, ...batch }: CustomViewsUpdate): {
  userCustomViews: Map<string, CustomViewRecord>;
} {
  const rules = {
    caller: 'updateCustomViews',
    noun: 'CustomView',
    update: updateCustomView,
    // Deleted views are marked as frozen for the batch. The name rule is the one that
    // createCustomView uses, so new and renamed views meet the same standard.
    isFrozen: (view: CustomViewRecord) => view.status === CustomViewStatus.DELETED,
    isNameValid: isCustomViewNameValid,
  };
  return { userCustomViews: updateRecords(rules, { records: userCustomViews, ...batch }) };
}
