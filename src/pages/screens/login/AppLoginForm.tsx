import { type ReactNode, useState } from 'react';
import './AppLoginForm.css';

interface AppLoginFormProps {
  className: string;
  onSubmit: () => void;
  /**
   * The error or success message, which disappears once the user changes what was submitted. Omit it while a request
   * runs. Two lines are reserved for it so that the layout doesn't shift.
   */
  message?: ReactNode;
  children: ReactNode;
}

/** The form layout shared by all steps after the first. */
export function AppLoginForm({ className, onSubmit, message, children }: AppLoginFormProps) {
  const [isOutdated, setIsOutdated] = useState(false);
  if (isOutdated && !message) setIsOutdated(false);
  return (
    <form
      className={`AppLoginForm ${className}`}
      noValidate
      onChange={() => setIsOutdated(true)}
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
      <div className="AppLoginForm__message">{!isOutdated && message}</div>
    </form>
  );
}
