import { isEqual } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { captureException } from '../../../../model/utils/captureException';
import { useDebounce } from '../../../kit/hooks/useDebounce';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { parseWitQuery } from './parseWitQuery';
import { useWitOptions } from './useWitOptions';
import { type DateDetection, type DateDetectionResult, getResult, getWitQuery } from './witQuery';

/** The pause in typing, in milliseconds, after which the request is sent. */
const DEBOUNCE = 500;

/** Keeps the identity of the result stable while its values don't change. */
function useResult(result: DateDetection | null): DateDetection | null {
  const [kept, setKept] = useState(result);
  if (isEqual(kept, result)) return kept;
  setKept(result);
  return result;
}

/** Detects a date in a text while it is typed. `onQueryComplete` receives each query that got a response, and whether
 * it has a date. */
export function useParseWitDateTimeQuery(
  text: string,
  { onQueryComplete }: { onQueryComplete?: ((query: string, hasDate: boolean) => void) | undefined } = {},
): DateDetection | null {
  const options = useWitOptions();
  const query = getWitQuery(useDebounce(text, DEBOUNCE));
  const [result, setResult] = useState<DateDetectionResult | null>(null);
  const reportComplete = useStableCallback((completed: string, hasDate: boolean) =>
    onQueryComplete?.(completed, hasDate),
  );

  useEffect(() => {
    if (!options || !query) return;
    const controller = new AbortController();
    parseWitQuery({ ...options, query, signal: controller.signal }).then((found) => {
      if (controller.signal.aborted) return;
      setResult(found);
      reportComplete(query, found !== null);
    }, captureException);
    return () => controller.abort();
  }, [options, query, reportComplete]);

  return useResult(options && getResult(text, result));
}
