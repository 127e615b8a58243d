import type { ReactNode } from 'react';
import './AppLoginForm.css';

interface AppLoginFormProps {
  className: string;
  onSubmit: () => void;
  /** The error or success message. Two lines are reserved for it so that the layout doesn't shift. */
  message?: ReactNode;
  children: ReactNode;
}

/** The form layout shared by all steps after the first. */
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
