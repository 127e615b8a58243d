import { type ReactNode, useEffect, useState } from 'react';

interface DelayedProps {
  /** Milliseconds. */
  ms?: number | undefined;
  children?: ReactNode;
}

/** Shows its content only after a moment: what is ready sooner never flickers through a spinner. */
export function Delayed({ ms = 300, children }: DelayedProps) {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), ms);
    return () => clearTimeout(timer);
  }, [ms]);
  return isShown && children;
}
