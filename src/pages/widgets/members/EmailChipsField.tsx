/*
 * Configures a `ChipsList` for e-mail addresses. Pasted text is split by `splitEmails`, and each
 * entry is validated in its unwrapped form and then stored in that same form. The caller owns the
 * list and changes it through `setValues`.
 */
import { useI18n } from '../../../i18n/useI18n';
import { ChipsList, type ChipsListProps } from '../../kit/chips/ChipsList';
import { ChipsListAddKeyCodes } from '../../kit/chips/chipAddKeys';
import { isValidEmail } from '../../kit/fields/isValidEmail';
import { splitEmails, unwrapEmail } from '../../kit/fields/unwrapEmail';

const ADD_ACTIONS_KEYS = Object.values(ChipsListAddKeyCodes);

interface EmailChipsFieldProps extends Omit<ChipsListProps, 'onAdd' | 'onDelete'> {
  /** Receives an update function, because one paste adds several addresses. */
  setValues: (update: (emails: readonly string[]) => readonly string[]) => void;
}

/** A field that collects e-mail addresses, each of them once. */
export function EmailChipsField({ setValues, ...props }: EmailChipsFieldProps) {
  return (
    <ChipsList
      placeholder={useI18n().formatMessage('WorkspaceManagementAddMembers.input-placeholder')}
      {...props}
      showPlaceholderOnFocus
      addActionKeys={ADD_ACTIONS_KEYS}
      addOnBlur
      splitPasted={splitEmails}
      validateValue={(text) => isValidEmail(unwrapEmail(text))}
      onAdd={(text) => {
        const email = unwrapEmail(text);
        // For an address that is already present, the same array is returned, so a React state
        // setter sees no change. With `[a, b]`, adding `b` keeps `[a, b]` and adding `c` gives
        // `[a, b, c]`.
        setValues((emails) => (emails.includes(email) ? emails : [...emails, email]));
      }}
      onDelete={(email) => setValues((emails) => emails.filter((other) => other !== email))}
    />
  );
}
