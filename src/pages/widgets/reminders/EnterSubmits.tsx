import type { FormEvent, ReactNode } from 'react';

/** Around a `ReminderTimePicker`: Enter in its fields clicks the submit button, which does the rest. */
export function EnterSubmits({ children }: { children: ReactNode }) {
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault();
    event.stopPropagation();
  };
  return (
    <form style={{ display: 'contents' }} onSubmit={handleSubmit}>
      {children}
    </form>
  );
}
