import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { Page } from './RecordData';
import { type FetchPage, type PagedItem, type PageRange, usePagedList } from './usePagedList';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/** A source whose requests stay open until the test settles them. An item's ID is its creation date. */
function createSource() {
  const requests: { range: PageRange; settle: (page: Page<PagedItem> | Promise<never>) => void }[] = [];
  const fetchPage: FetchPage<PagedItem> = (range) =>
    new Promise((settle) => requests.push({ range, settle }));
  const respond = (dates: number[], isLast = false) =>
    act(async () => {
      const data = dates.map((creationDate) => ({ id: `${creationDate}`, creationDate }));
      requests.at(-1)?.settle({ data, is_last_page: isLast });
    });
  const fail = () => act(async () => requests.at(-1)?.settle(Promise.reject(new Error('refused'))));
  return { fetchPage, respond, fail, getRanges: () => requests.map(({ range }) => range) };
}

function renderList(fetchPage: FetchPage<PagedItem> | null) {
  const { result, rerender } = renderHook(usePagedList<PagedItem>, { initialProps: fetchPage });
  return { result, rerender, getIds: () => result.current.data.map(({ id }) => id).join('') };
}

test('requests each page once, continues after a removed item, and repeats a failed page only on retry', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const source = createSource();
  const { result, getIds } = renderList(source.fetchPage);
  act(() => result.current.fetch());
  await source.respond([9, 8]);
  act(() => result.current.change(({ data }) => ({ data: data.filter(({ id }) => id !== '8') })));
  act(() => result.current.fetch());
  await source.fail();
  act(() => result.current.fetch());
  expect([getIds(), result.current.fetchError, source.getRanges()]).toEqual(['9', true, [{}, { before: 8 }]]);

  act(() => result.current.forceFetch());
  await source.respond([9, 7], true);
  act(() => result.current.fetch());
  expect([getIds(), result.current.canFetchMore, source.getRanges()]).toEqual([
    '97',
    false,
    [{}, { before: 8 }, { before: 8 }],
  ]);
});

test.each(['respond', 'fail'] as const)(
  'an overtaken request changes nothing if it does %s',
  async (outcome) => {
    const [old, current] = [createSource(), createSource()];
    const { result, rerender, getIds } = renderList(old.fetchPage);
    rerender(current.fetchPage);
    await old[outcome]([9]);
    expect(result.current).toMatchObject({ data: [], fetching: true, fetchError: false });
    await current.respond([5]);
    expect(getIds()).toBe('5');
  },
);

test('keeps its items while inactive, and starts from the first page when it becomes active again', async () => {
  const source = createSource();
  const { rerender, getIds } = renderList(source.fetchPage);
  await source.respond([9], true);
  rerender(null);
  expect(getIds()).toBe('9');
  rerender(source.fetchPage);
  expect([getIds(), source.getRanges()]).toEqual(['', [{}, {}]]);
});

test('a refresh adds every newer item, then older pages continue where they were', async () => {
  const source = createSource();
  const { result, getIds } = renderList(source.fetchPage);
  await source.respond([5, 4]);
  act(() => result.current.refresh());
  await source.respond([7, 6]);
  await source.respond([8], true);
  expect([getIds(), result.current.fetching, result.current.canFetchMore]).toEqual(['87654', false, true]);

  act(() => result.current.fetch());
  await source.respond([3], true);
  expect([getIds(), source.getRanges()]).toEqual(['876543', [{}, { after: 5 }, { after: 7 }, { before: 4 }]]);
});

test('a response that arrives after the list was cleared adds nothing', async () => {
  const source = createSource();
  const { result, getIds } = renderList(source.fetchPage);
  act(() => result.current.change(() => ({ data: [], status: 'idle', isComplete: true })));
  await source.respond([5]);
  expect([getIds(), result.current.canFetchMore]).toEqual(['', false]);
});
