import { isEqual } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { captureException } from '../../../../model/utils/captureException';
import { useDebounce } from '../../../kit/hooks/useDebounce';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { parseWitQuery } from './parseWitQuery';
import { useWitOptions } from './useWitOptions';
import { type DateDetection, type DateDetectionResult, getResult, getWitQuery } from './witQuery';

/** Milliseconds without typing before the service is asked. */
const DEBOUNCE = 500;

/** The same object for as long as its values are the same. */
function useResult(result: DateDetection | null): DateDetection | null {
  const [kept, setKept] = useState(result);
  if (isEqual(kept, result)) return kept;
  setKept(result);
  return result;
}

/** The date that a text names, followed while it is typed. `onAnswer` tells which query has been looked through. */
export function useParseWitDateTimeQuery(
  text: string,
  { onAnswer }: { onAnswer?: ((query: string) => void) | undefined } = {},
): DateDetection | null {
  const options = useWitOptions();
  const query = getWitQuery(useDebounce(text, DEBOUNCE));
  const [result, setResult] = useState<DateDetectionResult | null>(null);
  const tell = useStableCallback((answered: string) => onAnswer?.(answered));

  useEffect(() => {
    if (!options || !query) return;
    const controller = new AbortController();
    parseWitQuery({ ...options, query, signal: controller.signal }).then((found) => {
      if (controller.signal.aborted) return;
      setResult(found);
      tell(query);
    }, captureException);
    return () => controller.abort();
  }, [options, query, tell]);

  return useResult(options && getResult(text, result));
}
