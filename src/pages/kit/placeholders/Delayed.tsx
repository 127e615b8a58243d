import { type ReactNode, useEffect, useState } from 'react';

interface DelayedProps {
  ms?: number | undefined;
  /** Keeps the room for the children free meanwhile, so that their appearance moves nothing. */
  reservesSpace?: boolean | undefined;
  children?: ReactNode;
}

/** Renders its children after `ms` milliseconds, so that a spinner doesn't flash during a fast load. */
export function Delayed({ ms = 300, reservesSpace = false, children }: DelayedProps) {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), ms);
    return () => clearTimeout(timer);
  }, [ms]);
  if (reservesSpace) return <div style={{ visibility: isShown ? undefined : 'hidden' }}>{children}</div>;
  return isShown && children;
}
