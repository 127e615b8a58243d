import { uniq } from 'es-toolkit';
import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { EmailChipsField } from '../../widgets/members/EmailChipsField';
import './TeammatesField.css';

export interface TeammatesFieldProps {
  values: readonly string[];
  /** Receives an update function, because one paste adds several addresses. */
  onChange: (update: (emails: readonly string[]) => readonly string[]) => void;
  onTextFieldChange: (text: string) => void;
  errorMessage?: ReactNode;
}

/** Collects the e-mail addresses of the user's team, and shows why they could not be invited. */
export function TeammatesField({ values, onChange, onTextFieldChange, errorMessage }: TeammatesFieldProps) {
  return (
    <div className="TeammatesField">
      <EmailChipsField
        autoFocus
        className="TeammatesField__chips"
        placeholder={useI18n().formatMessage('OnboardingAddTeammatesTab.input-placeholder')}
        showPlaceholderEvenWithValues
        values={values}
        setValues={(update) => onChange((emails) => uniq(update(emails).map((email) => email.toLowerCase())))}
        onTextFieldUpdate={onTextFieldChange}
      />
      {errorMessage && (
        <p className="TeammatesField__error" role="alert">
          {errorMessage}
        </p>
      )}
    </div>
  );
}
