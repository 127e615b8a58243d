import { startTransition, useEffect, useState } from 'react';
import { rafBatch } from '../utils/rafBatch';

/**
 * Returns false until the browser has painted the component's first render, and again from each change of `subject`
 * until that has been painted.
 */
export function useHasPainted(subject: object | null = null): boolean {
  const [painted, setPainted] = useState<{ subject: object | null }>();
  // The callback still runs before the paint, but React renders a transition in a later task.
  useEffect(() => rafBatch(() => startTransition(() => setPainted({ subject }))), [subject]);
  return painted !== undefined && painted.subject === subject;
}
