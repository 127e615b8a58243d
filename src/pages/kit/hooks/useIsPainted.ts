import { useEffect, useState } from 'react';
import { afterPaint } from '../utils/afterPaint';

/** Returns false until the component's first frame is painted. Content that can wait doesn't delay it then. */
export function useIsPainted(): boolean {
  const [isPainted, setIsPainted] = useState(false);
  useEffect(() => afterPaint(() => setIsPainted(true)), []);
  return isPainted;
}
