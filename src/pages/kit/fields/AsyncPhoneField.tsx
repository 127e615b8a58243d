import { lazy, Suspense } from 'react';
import type { SyncPhoneFieldProps } from './SyncPhoneField';
import { TextField } from './TextField';

const LoadedPhoneField = lazy(async () => ({ default: (await import('./SyncPhoneField')).SyncPhoneField }));

/** The phone field, whose rules for all countries load when it is first shown. */
export function AsyncPhoneField(props: SyncPhoneFieldProps) {
  return (
    <Suspense fallback={<TextField theme={props.theme} disabled />}>
      <LoadedPhoneField {...props} />
    </Suspense>
  );
}
