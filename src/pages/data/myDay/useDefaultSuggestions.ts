import { format, getDayOfYear } from 'date-fns';
import { useEffect, useState } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { logErrorBound } from '../../../base/logError';
import { useI18n } from '../../../i18n/useI18n';
import { useNow2 } from '../../kit/hooks/useNow2';
import { useServiceRequest } from '../rest/useServiceRequest';
import type { fetchSyncHttpMyDayEntrySuggestions, MyDaySuggestion } from './myDayRequests';
import { useLastMyDayResetTime } from './myDayReset';

interface DefaultSuggestions {
  /** The latest list that arrived. A failed request leaves it unchanged. */
  readonly list: readonly MyDaySuggestion[];
  /** The `version` of the latest request that has ended, or null until one has. */
  readonly settledVersion: string | null;
  readonly hasFailed: boolean;
}

/** Fetches the service's suggestions, and again whenever the day, the language or `version` changes. */
export function useDefaultSuggestions(
  request: typeof fetchSyncHttpMyDayEntrySuggestions,
  version: string,
): DefaultSuggestions {
  const { locale } = useI18n();
  const fetchSuggestions = useServiceRequest(request);
  const today = getDayOfYear(useNow2());
  const lastResetTime = useLastMyDayResetTime();
  const [state, setState] = useState<DefaultSuggestions>({
    list: EMPTY,
    settledVersion: null,
    hasFailed: false,
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each day, and each reset, has other suggestions.
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    const date = format(Date.now(), 'ddMMyy');
    const load = async () => {
      try {
        const list = await fetchSuggestions(locale, date, signal);
        signal.throwIfAborted();
        if (!Array.isArray(list)) throw new Error('The suggestions are not a list');
        setState({ list, settledVersion: version, hasFailed: false });
      } catch (error) {
        if (signal.aborted) return;
        logErrorBound('useDefaultSuggestions()', 'debug')(error);
        setState((last) => ({ ...last, settledVersion: version, hasFailed: true }));
      }
    };
    void load();
    return () => controller.abort();
  }, [fetchSuggestions, locale, today, lastResetTime, version]);
  return state;
}
