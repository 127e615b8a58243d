import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { useSyncCustomFields } from '../../../data/customFields/useSyncCustomFields';
import { isConnectionError, RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useUnsaved } from '../../../data/settings/useUnsaved';
import { useSyncConnectivityContext } from '../../../data/store/SyncConnectivityContext';
import { isDeletedError } from '../../../data/updates/saveMerged';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

interface FieldEdit extends Pick<CustomFieldRecord, 'name' | 'properties'> {
  /** The field as it was when the user began to edit it. */
  base: CustomFieldRecord;
}

/**
 * Holds the name of a custom field while the user edits it. If the service can't be reached, the new name and options
 * stay in the field, also after a restart, and are saved when the connection returns. If the service refuses them, a
 * toast offers to save them again.
 */
export function useRenameField(field: CustomFieldRecord) {
  const { createUpdateCustomField } = useSyncCustomFields();
  const toasts = useMiniToastNotifications();
  const connectivity = useSyncConnectivityContext();
  const [unsaved, keep] = useUnsaved<FieldEdit>(`edit ${field.id}`);
  const edited = unsaved ?? { name: field.name, properties: field.properties, base: field };
  /** Null unless the user has typed a name since the last attempt to save one. */
  const [typed, setTyped] = useState<string | null>(null);
  const [isSaving, setIsSaving] = useState(false);

  const save = useStableCallback(async (edit: FieldEdit): Promise<void> => {
    const name = edit.name.trim();
    if (!name) return setTyped(null);
    keep(edit);
    setTyped(edit.name);
    setIsSaving(true);
    const { id, boardId, type, creationDate, position } = field;
    const { properties, base } = edit;
    try {
      await createUpdateCustomField({ id, boardId, type, creationDate, position, name, properties }, base);
      keep(null);
      setTyped(null);
    } catch (error) {
      if (isConnectionError(error)) setTyped(null);
      else keep(null);
      VelmoErrorReporter.addBreadcrumb({
        level: 'error',
        category: 'cf/updateCustomField',
        message: 'error',
      });
      toasts.set({
        ...errorNotification(
          <>
            <bdi data-private="lipsum">{name}</bdi>
            {': '}
            <RequestErrorMessage error={error} fallback="_.errors.unknown.error-occoured" />
          </>,
        ),
        id: `rename ${id}`,
        actionsId: isDeletedError(error) ? ['DISMISS'] : ['RETRY', 'DISMISS'],
        renderButton: (action) => (
          <FormattedMessage id={action === 'RETRY' ? '_.buttons.tryAgain' : '_.buttons.dismiss'} />
        ),
        onActionClick: (action) => {
          if (action === 'RETRY') void save(edit);
        },
      });
    }
    setIsSaving(false);
  });
  const saveUnsent = useStableCallback(() => {
    if (unsaved && !isSaving && connectivity.getIsOnline()) void save(unsaved);
  });
  useEffect(() => {
    saveUnsent();
    return connectivity.onConnectivityChange(saveUnsent);
  }, [connectivity, saveUnsent]);

  const saveTyped = () => {
    if (typed === null || isSaving) return;
    if (typed.trim() === field.name && !unsaved) setTyped(null);
    else void save({ ...edited, name: typed });
  };
  useBeforeLeave(saveTyped);
  return { ...edited, name: typed ?? edited.name, isSaving, setTyped, save, saveTyped };
}
