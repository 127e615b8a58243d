import { startTransition, useEffect, useState } from 'react';
import { rafBatch } from '../utils/rafBatch';

/** Returns false until the browser has painted the component's first render. */
export function useHasPainted(): boolean {
  const [hasPainted, setHasPainted] = useState(false);
  // The callback still runs before the paint, but React renders a transition in a later task.
  useEffect(() => rafBatch(() => startTransition(() => setHasPainted(true))), []);
  return hasPainted;
}
