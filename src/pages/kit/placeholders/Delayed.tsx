import { type ReactNode, useEffect, useState } from 'react';

interface DelayedProps {
  ms?: number | undefined;
  children?: ReactNode;
}

/** Renders its children after `ms` milliseconds, so that a spinner doesn't flash during a fast load. */
export function Delayed({ ms = 300, children }: DelayedProps) {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), ms);
    return () => clearTimeout(timer);
  }, [ms]);
  return isShown && children;
}
