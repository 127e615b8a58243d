import { startTransition, useEffect, useState } from 'react';
import { afterPaint } from '../utils/afterPaint';

/**
 * Returns false until the browser has painted the component's first render, and again from each change of `subject`
 * until that has been painted.
 */
export function useHasPainted(subject: object | null = null): boolean {
  const [painted, setPainted] = useState<{ subject: object | null }>();
  useEffect(() => afterPaint(() => startTransition(() => setPainted({ subject }))), [subject]);
  return painted !== undefined && painted.subject === subject;
}
