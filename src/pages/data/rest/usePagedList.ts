import { uniqBy } from 'es-toolkit';
import { useCallback, useEffect, useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import type { Page } from './RecordData';

export interface PagedItem {
  readonly id: string;
  readonly creationDate?: number | null | undefined;
}

/** Asks for the items created before or after a time, or for the newest ones if there is neither. */
export interface PageRange {
  readonly before?: number | undefined;
  readonly after?: number | undefined;
}

/** `next` replaces the creation date of the last item as the next request's `before`. */
export type FetchPage<Item> = (
  range: PageRange,
  signal: AbortSignal,
) => Promise<Page<Item> & { readonly next?: number }>;

interface State<Item> {
  readonly source: FetchPage<Item> | null;
  readonly data: readonly Item[];
  /**
   * The dates between which everything has been loaded. They are kept apart from `data`, so that a removed
   * item isn't requested again.
   */
  readonly oldest: number | undefined;
  readonly newest: number | undefined;
  readonly status: 'fetching' | 'refreshing' | 'idle' | 'failed';
  readonly error?: unknown;
  /** Whether the oldest item has been loaded. */
  readonly isComplete: boolean;
}

const createState = <Item>(source: FetchPage<Item> | null): State<Item> => ({
  source,
  data: [],
  oldest: undefined,
  newest: undefined,
  status: source ? 'fetching' : 'idle',
  isComplete: false,
});

/**
 * Loads a list page by page, newest first. A new `fetchPage` starts the list again and aborts the running
 * request. Null only aborts, so that a closing drawer keeps its content.
 */
export function usePagedList<Item extends PagedItem>(fetchPage: FetchPage<Item> | null) {
  const [state, setState] = useState(() => createState(fetchPage));
  if (fetchPage !== state.source) {
    setState(fetchPage ? createState(fetchPage) : { ...state, source: null });
  }
  const { source, data, oldest, newest, status, error, isComplete } = state;

  useEffect(() => {
    if (!source || (status !== 'fetching' && status !== 'refreshing')) return;
    const isRefreshing = status === 'refreshing';
    const controller = new AbortController();
    const load = async () => {
      const page = await source(isRefreshing ? { after: newest } : { before: oldest }, controller.signal);
      controller.signal.throwIfAborted();
      const first = page.data[0]?.creationDate ?? undefined;
      const last = page.next ?? page.data.at(-1)?.creationDate ?? oldest;
      setState((current) =>
        isRefreshing
          ? {
              ...current,
              data: uniqBy([...page.data, ...current.data], ({ id }) => id),
              newest: first ?? newest,
              status: page.is_last_page || first === undefined ? 'idle' : 'refreshing',
            }
          : {
              ...current,
              data: uniqBy([...current.data, ...page.data], ({ id }) => id),
              oldest: last,
              newest: newest ?? first,
              status: 'idle',
              // Without a new date, the next request would return the same page forever.
              isComplete: page.is_last_page || last === oldest,
            },
      );
    };
    load().catch((error) => {
      if (controller.signal.aborted) return;
      captureException(error);
      setState((current) => ({ ...current, status: 'failed', error }));
    });
    return () => controller.abort();
  }, [source, oldest, newest, status]);

  return {
    data,
    fetching: status === 'fetching' || status === 'refreshing',
    fetchError: status === 'failed',
    /** Why the last request failed. */
    error,
    canFetchMore: !isComplete,
    /** Loads the next page. */
    fetch: useCallback(
      () =>
        setState((current) =>
          current.status === 'idle' && !current.isComplete ? { ...current, status: 'fetching' } : current,
        ),
      [],
    ),
    /** Requests the next page again after an error. */
    forceFetch: useCallback(
      () =>
        setState((current) => (current.status === 'failed' ? { ...current, status: 'fetching' } : current)),
      [],
    ),
    /** Loads what is newer than the first page. */
    refresh: useCallback(
      () =>
        setState((current) => {
          if (current.status !== 'idle') return current;
          return { ...current, status: current.newest === undefined ? 'fetching' : 'refreshing' };
        }),
      [],
    ),
    /** Changes the loaded items, or the position from which the list continues. */
    change: useCallback(
      (update: (current: State<Item>) => Partial<State<Item>>) =>
        setState((current) => ({ ...current, ...update(current) })),
      [],
    ),
  };
}
