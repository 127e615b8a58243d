/*
 * Saves and deletes custom fields on the service first and changes the store only after the
 * request has succeeded, so a failed request leaves the store as it was. Both operations read the
 * store after the await, because it may have changed in the meantime.
 */
import { CustomFieldStatus } from '../../../model/enums/CustomFieldStatus';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import type { RecordData } from '../rest/RecordData';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { changeRecord } from '../updates/changeRecord';
import { fetchSyncHttpCreateCustomField, fetchSyncHttpDeleteCustomField } from './customFieldRequests';

async function save({ authToken, read, update }: ServiceAccess, values: RecordData<'customField'>) {
  const response = await fetchSyncHttpCreateCustomField(authToken, values);
  const { customField, clientSyncCounter } = read();
  const field = customField.get(values.id);
  if (!field) {
    update({ customField: [CustomFieldRecord.create({ ...response, dirty: 1 })] });
  } else if ((field.lastUpdateDate ?? 0) < (response.lastUpdateDate ?? Infinity)) {
    const { name = field.name, properties = field.properties } = values;
    update({ customField: [changeRecord('customField', field, { name, properties }, clientSyncCounter)] });
  }
  return response;
}

async function remove({ authToken, read, update }: ServiceAccess, id: string) {
  await fetchSyncHttpDeleteCustomField(authToken, id);
  const { customField, clientSyncCounter } = read();
  const field = customField.get(id);
  const status = CustomFieldStatus.DELETED;
  // The record stays in the store with a deleted status, so readers must filter by status.
  if (field) update({ customField: [changeRecord('customField', field, { status }, clientSyncCounter)] });
}

/** Creates, updates and deletes custom fields on the service, and then applies the result to the store. */
export function useSyncCustomFields() {
  return {
    createUpdateCustomField: useServiceOperation(save),
    deleteCustomField: useServiceOperation(remove),
  };
}
