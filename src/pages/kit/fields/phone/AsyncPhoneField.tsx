/*
 * Shows a disabled text field with the same label and theme until the phone field's module has
 * arrived, then renders the real one with all props.
 */
import { lazy, Suspense } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TextField } from '../TextField';
import type { SyncPhoneFieldProps } from './SyncPhoneField';

/**
 * `lazy` needs a module with a default export, so the named one is wrapped.
 */
const LoadedPhoneField = lazy(async () => ({ default: (await import('./SyncPhoneField')).SyncPhoneField }));

/** Loads `SyncPhoneField` on first render, because its phone number metadata is large. */
export function AsyncPhoneField(props: SyncPhoneFieldProps) {
  const { formatMessage } = useI18n();
  const label = formatMessage('SyncPhoneField.placeholder');
  return (
    <Suspense fallback={<TextField theme={props.theme} aria-label={label} placeholder={label} disabled />}>
      <LoadedPhoneField {...props} />
    </Suspense>
  );
}
