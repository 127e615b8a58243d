import { type KeyboardEvent, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { useSyncCustomFields } from '../../../data/customFields/useSyncCustomFields';
import { DynamicTextField } from '../../../kit/fields/DynamicTextField';
import { useBeforeLeave } from '../../../kit/hooks/useBeforeLeave';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';

/** The name of a custom field in its column's header, which renames the field. */
export function ColumnNameField({ field }: { field: CustomFieldRecord }) {
  const { id, boardId, type, creationDate, position, properties, name } = field;
  const toasts = useMiniToastNotifications();
  const { createUpdateCustomField } = useSyncCustomFields();
  /** Null unless the user has changed the text. */
  const [draft, setDraft] = useState<string | null>(null);
  const [isSaving, setIsSaving] = useState(false);

  const save = async () => {
    const text = draft?.trim();
    if (text && text !== name) {
      setIsSaving(true);
      try {
        await createUpdateCustomField({ id, boardId, type, creationDate, position, properties, name: text });
      } catch {
        VelmoErrorReporter.addBreadcrumb({
          level: 'error',
          category: 'cf/updateCustomField',
          message: 'error',
        });
        toasts.set(briefErrorNotification(<FormattedMessage id="_.errors.unknown.error-occoured" />));
      }
      setIsSaving(false);
    }
    setDraft(null);
  };
  useBeforeLeave(() => {
    if (!isSaving) void save();
  });
  const endWithKeys = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
    event.preventDefault();
    event.currentTarget.blur();
  };
  return (
    <DynamicTextField
      aria-label={name}
      dir="auto"
      data-private="lipsum"
      disabled={isSaving}
      value={draft ?? name}
      onChange={({ target }) => setDraft(target.value)}
      onBlur={save}
      onKeyDown={endWithKeys}
      onPointerDown={preventParentDrag}
    />
  );
}
