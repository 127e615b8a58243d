/*
 * Saves custom fields that other members may be editing too, and deletes them. A save merges the
 * user's edit with the stored field and sends it; if the service refuses it with a newer version,
 * the edit is merged with that one and sent again. The store changes only after the service has
 * accepted. Texts of others that the edit replaced are collected on the way and shown in a toast.
 */
import { isUndefined, omitBy } from 'es-toolkit';
import { FormattedList } from '../../../i18n/FormattedList';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { CustomFieldStatus } from '../../../model/enums/CustomFieldStatus';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import type { RecordData } from '../rest/RecordData';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { changeRecord } from '../updates/changeRecord';
import { mergeEdits } from '../updates/mergeEdits';
import { getNewerVersion } from '../updates/saveMerged';
import { fetchSyncHttpCreateCustomField, fetchSyncHttpDeleteCustomField } from './customFieldRequests';

type FieldValues = RecordData<'customField'>;

/** Returns what to call another member's value. An option's colour would say nothing without the option's name. */
function describeValue({ properties }: FieldValues, path: string, value: unknown): unknown {
  const options = (properties?.dropdownOptions ?? []) as readonly { id: string; name: string }[];
  // For the path `properties.dropdownOptions.a1.color`, the option with the ID a1 gives its name.
  // Any other path gives the value itself.
  return options.find(({ id }) => path === `properties.dropdownOptions.${id}.color`)?.name ?? value;
}

/**
 * Undefined properties are dropped because a spread would otherwise let them overwrite known
 * values.
 */
const getEdited = ({ name, properties }: FieldValues) => omitBy({ name, properties }, isUndefined);

/**
 * Creates or updates a field. `base` is the field as it was when the user began to edit it. What other members have
 * changed since is kept, except for the texts in `replaced`, which the user has changed too.
 */
async function save(
  { authToken, read, update }: ServiceAccess,
  values: FieldValues,
  base: FieldValues | undefined = read().customField.get(values.id),
) {
  const replaced = new Set<unknown>();
  // The version that the user's edit is measured against. It stays undefined for a new field
  // without a base.
  let seen = base && getEdited(base);
  let sent = values;
  const rebase = (current: FieldValues) => {
    // Spreading the sent values over the seen ones fills in what the caller left out. If only
    // properties are sent, the name equals the seen name and so counts as unchanged, not as
    // removed.
    const { merged, conflicts } = mergeEdits(seen, { ...seen, ...getEdited(sent) }, getEdited(current));
    for (const [path, value] of conflicts) replaced.add(describeValue(current, path, value));
    // The sent values now include the changes of this version, so it becomes the base of the next
    // merge. With the old base, those changes would look like the user's own.
    seen = getEdited(current);
    const { nameUpdateTime, propertiesUpdateTime } = current;
    sent = { ...sent, ...merged, nameUpdateTime, propertiesUpdateTime };
  };
  const stored = read().customField.get(values.id);
  // The stored field may have changed since the user began to edit, so the first request already
  // builds on it.
  if (stored) rebase(stored);

  let response: FieldValues | undefined;
  // A merged conflict resolves to undefined, which starts another round. Any other error leaves
  // the loop and the function before the store is touched.
  while (!response) {
    response = await fetchSyncHttpCreateCustomField(authToken, sent).catch((error) => {
      const current = getNewerVersion<FieldValues>(error);
      if (!current) throw error;
      rebase(current);
      return undefined;
    });
  }
  const { customField, clientSyncCounter } = read();
  const field = customField.get(values.id);
  if (!field) {
    update({ customField: [CustomFieldRecord.create({ ...response, dirty: 1 })] });
  } else if ((field.lastUpdateDate ?? 0) < (response.lastUpdateDate ?? Infinity)) {
    // Taken from the sent values, not the original ones, so that the merged changes of others
    // reach the store too.
    const { name = field.name, properties = field.properties } = sent;
    update({ customField: [changeRecord('customField', field, { name, properties }, clientSyncCounter)] });
  }
  return { response, replaced: [...replaced] };
}

async function remove({ authToken, read, update }: ServiceAccess, id: string) {
  await fetchSyncHttpDeleteCustomField(authToken, id);
  const { customField, clientSyncCounter } = read();
  const field = customField.get(id);
  const status = CustomFieldStatus.DELETED;
  if (field) update({ customField: [changeRecord('customField', field, { status }, clientSyncCounter)] });
}

/** Creates, updates and deletes custom fields on the service, and then applies the result to the store. */
export function useSyncCustomFields() {
  const toasts = useMiniToastNotifications();
  const saveField = useServiceOperation(save);
  return {
    createUpdateCustomField: async (values: FieldValues, base?: FieldValues) => {
      const { response, replaced } = await saveField(values, base);
      if (replaced.length > 0) toasts.set(createReplacedNotification(replaced));
      return response;
    },
    deleteCustomField: useServiceOperation(remove),
  };
}

function createReplacedNotification(replaced: readonly unknown[]) {
  const texts = replaced.filter((value) => typeof value === 'string');
  // The bdi element keeps the text direction of the members' texts from affecting the sentence
  // around them.
  const changes = (
    <bdi data-private="lipsum">
      <FormattedList value={texts} type="conjunction" style="long" />
    </bdi>
  );
  return errorNotification(<FormattedMessage id="_.customFields.replacedEdit" values={{ changes }} />);
}
