import { createContext, Fragment, type ReactNode, useCallback, useState } from 'react';

/** Loads the file again. */
export const FileRetryContext = createContext(() => {});

/** Lets a `FileStatus` among the children mount them again, which loads their file again. */
export function FileRetry({ children }: { children: ReactNode }) {
  const [attempt, setAttempt] = useState(0);
  const retry = useCallback(() => setAttempt((current) => current + 1), []);
  return (
    <FileRetryContext value={retry}>
      <Fragment key={attempt}>{children}</Fragment>
    </FileRetryContext>
  );
}
