import { uniqBy } from 'es-toolkit';
import { useCallback, useEffect, useState } from 'react';
import { logError } from '../../../../base/logError';
import type { Page } from '../../../data/rest/RecordData';

export interface PagedItem {
  readonly id: string;
  readonly creationDate?: number | null | undefined;
}

/** Requests the items created before a time, or the newest ones if `before` is undefined. */
export type FetchPage<Item> = (before: number | undefined, signal: AbortSignal) => Promise<Page<Item>>;

interface State<Item> {
  readonly source: FetchPage<Item> | null;
  readonly data: readonly Item[];
  readonly cursor: number | undefined;
  readonly status: 'fetching' | 'idle' | 'failed' | 'complete';
}

/**
 * Loads a list page by page, newest first. A new `fetchPage` starts the list again and aborts the running
 * request. Null only aborts, so that a closing drawer keeps its content.
 */
export function usePagedList<Item extends PagedItem>(fetchPage: FetchPage<Item> | null) {
  const [state, setState] = useState<State<Item>>({
    source: null,
    data: [],
    cursor: undefined,
    status: 'idle',
  });
  if (fetchPage !== state.source) {
    setState(
      fetchPage
        ? { source: fetchPage, data: [], cursor: undefined, status: 'fetching' }
        : { ...state, source: null },
    );
  }
  const { source, data, cursor, status } = state;

  useEffect(() => {
    if (!source || status !== 'fetching') return;
    const controller = new AbortController();
    const change = (update: (current: State<Item>) => State<Item>) => {
      if (!controller.signal.aborted)
        setState((current) => (current.source === source ? update(current) : current));
    };
    const load = async () => {
      const page = await source(cursor, controller.signal);
      const next = page.data.at(-1)?.creationDate ?? cursor;
      // Without a new cursor, the next request would return the same page forever.
      const isComplete = page.is_last_page || next === cursor;
      change((current) => ({
        source,
        data: uniqBy([...current.data, ...page.data], ({ id }) => id),
        cursor: next,
        status: isComplete ? 'complete' : 'idle',
      }));
    };
    load().catch((error) => {
      if (!controller.signal.aborted) logError(error, 'usePagedList()');
      change((current) => ({ ...current, status: 'failed' }));
    });
    return () => controller.abort();
  }, [source, cursor, status]);

  const startFrom = useCallback(
    (required: State<Item>['status']) =>
      setState((current) => (current.status === required ? { ...current, status: 'fetching' } : current)),
    [],
  );
  return {
    data,
    fetching: status === 'fetching',
    fetchError: status === 'failed',
    canFetchMore: status !== 'complete',
    /** Loads the next page. */
    fetch: useCallback(() => startFrom('idle'), [startFrom]),
    /** Requests the failed page again. */
    forceFetch: useCallback(() => startFrom('failed'), [startFrom]),
    dropItem: useCallback(
      (id: string) =>
        setState((current) => ({ ...current, data: current.data.filter((item) => item.id !== id) })),
      [],
    ),
  };
}
