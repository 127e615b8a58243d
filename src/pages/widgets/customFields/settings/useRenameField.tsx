import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { useSyncCustomFields } from '../../../data/customFields/useSyncCustomFields';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

/**
 * Holds the name of a custom field while the user edits it. If the service can't be reached or refuses the name, it
 * stays in the field, and a toast offers to save it again, also after the field has closed.
 */
export function useRenameField(field: CustomFieldRecord) {
  const { createUpdateCustomField } = useSyncCustomFields();
  const toasts = useMiniToastNotifications();
  /** Null unless the user has typed a name that isn't stored. */
  const [typed, setTyped] = useState<string | null>(null);
  const [isSaving, setIsSaving] = useState(false);

  /** `base` is the field as it was when the user began to edit it. */
  const save = useStableCallback(
    async (
      newName: string,
      properties: CustomFieldRecord['properties'] = field.properties,
      base: CustomFieldRecord = field,
    ): Promise<void> => {
      const name = newName.trim();
      if (!name) return setTyped(null);
      setTyped(newName);
      setIsSaving(true);
      const { id, boardId, type, creationDate, position } = field;
      try {
        const values = { id, boardId, type, creationDate, position, name, properties };
        await createUpdateCustomField(values, base);
        setTyped(null);
      } catch (error) {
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
          actionsId: ['RETRY', 'DISMISS'],
          renderButton: (action) => (
            <FormattedMessage id={action === 'RETRY' ? '_.buttons.tryAgain' : '_.buttons.dismiss'} />
          ),
          onActionClick: (action) => {
            if (action === 'RETRY') void save(newName, properties, base);
          },
        });
      }
      setIsSaving(false);
    },
  );
  const saveTyped = () => {
    if (typed === null || isSaving) return;
    if (typed.trim() === field.name) setTyped(null);
    else void save(typed);
  };
  useBeforeLeave(saveTyped);
  return { name: typed ?? field.name, isRenamed: typed !== null, isSaving, setTyped, save, saveTyped };
}
