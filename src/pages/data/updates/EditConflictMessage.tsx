import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import './EditConflictMessage.css';

/** Explains, above the save button, why an object was not saved. See `EditConflictError`. */
export function EditConflictMessage({ changes }: { changes: ReactNode }) {
  return (
    <p className="EditConflictMessage" role="alert">
      <FormattedMessage id="_.errors.editConflict" values={{ changes }} />
    </p>
  );
}
