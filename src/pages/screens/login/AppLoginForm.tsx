import type { ReactNode } from 'react';
import './AppLoginForm.css';

interface AppLoginFormProps {
  className: string;
  /** By Enter in a field or by the form's button. */
  onSubmit: () => void;
  /** How it ended; room is kept for two lines, so that nothing moves when they come. */
  message?: ReactNode;
  children: ReactNode;
}

/** The column that all steps behind the first one stand in. */
export function AppLoginForm({ className, onSubmit, message, children }: AppLoginFormProps) {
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
      <div className="AppLoginForm__message">{message}</div>
    </form>
  );
}
