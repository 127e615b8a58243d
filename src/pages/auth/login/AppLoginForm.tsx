import type { ReactNode } from 'react';
import './AppLoginForm.css';

interface AppLoginFormProps {
  className: string;
  /** By Enter in a field or by the form's button. */
  onSubmit: () => void;
  children: ReactNode;
}

/** The column that all steps behind the first one stand in. */
export function AppLoginForm({ className, onSubmit, children }: AppLoginFormProps) {
  return (
    <form
      className={`AppLoginForm ${className}`}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
    </form>
  );
}
