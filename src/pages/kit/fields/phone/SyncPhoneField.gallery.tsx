/*
 * Shows the phone field at rest, in the login theme, with an error and disabled. The wrapper keeps
 * only the last `isValid` from `onChange` and writes "valid" after the field while it is true.
 */
import { useState } from 'react';
import type { GallerySection } from '../../gallery/GallerySection';
import { AsyncPhoneField } from './AsyncPhoneField';
import type { SyncPhoneFieldProps } from './SyncPhoneField';

function Example(props: Partial<SyncPhoneFieldProps>) {
  const [isValid, setIsValid] = useState(false);
  return (
    <>
      <AsyncPhoneField {...props} onChange={(input) => setIsValid(input.isValid)} />
      {isValid && 'valid'}
    </>
  );
}

export default {
  title: 'SyncPhoneField',
  examples: {
    rest: () => <Example />,
    login: () => <Example theme="login" />,
    error: () => <Example mode="error" errorText="Invalid number" />,
    disabled: () => <Example disabled />,
  },
} satisfies GallerySection;
