import { useState } from 'react';

/**
 * Returns `value` as it was when the query last changed. A list that is sorted by it keeps its rows in place while the
 * user clicks in them, so that a quick second click doesn't reach somebody else.
 */
export function useValueAtSearch<Value>(query: string, value: Value): Value {
  const [last, setLast] = useState({ query, value });
  if (last.query === query) return last.value;
  setLast({ query, value });
  return value;
}
