/*
 * Tests the hooks that keep filters in the query string of the address. `renderAt` mounts a hook
 * inside a memory router and returns the router with a holder for the hook's latest result. The
 * tests then call the handlers found in that result within `act`, and compare both the address and
 * the values that are read back from it.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { type CardFilters, emptyCardFilters, emptyTaskFilters } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useCustomFieldFilters } from './useCustomFieldFilters';
import { useFilterSearchParams } from './useFilterSearchParams';
import { useTasksFilterSearchParams } from './useTasksFilterSearchParams';

afterEach(cleanup);

/**
 * Calls the hook from inside a route, where the router's context is available.
 */
function Page({ useHook }: { useHook: () => void }) {
  useHook();
  return null;
}

/**
 * `current.value` is replaced on each render of the page. A test that keeps an earlier value
 * therefore holds the handlers of that earlier render.
 */
function renderAt<Result>(address: string, useHook: () => Result) {
  const current = {} as { value: Result };
  const useCurrent = () => {
    current.value = useHook();
  };
  // The path `*` matches whatever address a test starts with.
  const router = createMemoryRouter([{ path: '*', element: <Page useHook={useCurrent} /> }], {
    initialEntries: [address],
  });
  // The wrapper ignores its children, so the empty callback is never what is tested: the hook runs
  // in `Page`. The router is created outside the wrapper, so a new render keeps its history.
  renderHook(() => null, { wrapper: () => <RouterProvider router={router} /> });
  return { router, current };
}

const useTaskFilters = () => {
  const [filters, setFilters] = useFilterSearchParams(emptyTaskFilters);
  return useTasksFilterSearchParams({ filters, setFilters });
};

test('filters are kept in the address beside everything else, and leave it when they are cleared', () => {
  const { router, current } = renderAt('/tasks/all?d=1', useTaskFilters);
  const before = current.value;

  // Both in one go: the second must not undo the first.
  act(() => {
    before.onChange({ type: 'labels', value: ['red', 'unlabeled'] });
    before.onChange({ type: 'dueDate', value: { type: 'preset', value: 'today', onlyDue: true } });
  });
  const { pathname, search } = router.state.location;
  expect(pathname).toBe('/tasks/all');
  // A date preset is written as its name and a flag for `onlyDue`: `today` with true gives
  // `today__y`, and `noDate` without the flag gives `noDate__n` in the test for cards.
  expect(Object.fromEntries(new URLSearchParams(search))).toEqual({
    d: '1',
    filters: '{"labels":["red","unlabeled"],"dueDate":"today__y"}',
  });
  expect(current.value).toMatchObject({
    activeFiltersCount: 2,
    values: { labels: ['red', 'unlabeled'], dueDate: { value: 'today', onlyDue: true }, done: [] },
  });

  const { labels } = current.value.readonlyFilterState.payload;
  act(() => current.value.onChange({ type: 'done', value: ['y'] }));
  // `toBe` asks for the same array, not an equal one: changing `done` rewrites the address but
  // must not give the unchanged labels a new identity.
  expect(current.value.readonlyFilterState.payload.labels).toBe(labels);

  act(() => current.value.reset());
  expect(router.state.location.search).toBe('?d=1');
  expect(current.value.readonlyFilterState.meta.isFilterActive).toBe(false);
});

// Covers JSON that isn't an object, broken JSON, a repeated parameter, and an object whose field
// has the wrong type.
test.each([
  'filters=null',
  'filters=5',
  'filters=[1]',
  'filters={',
  'filters={}&filters={}',
  'filters={"labels":5}',
])('an address with %s filters nothing', (search) => {
  const { current } = renderAt(`/?${search}`, useTaskFilters);
  expect(current.value).toMatchObject({ activeFiltersCount: 0, values: { labels: [], dueDate: null } });
});

test('cards are also filtered by people and custom fields', () => {
  const date = CustomFieldRecord.create({ id: 'f1', type: CustomFieldType.Date });
  const text = CustomFieldRecord.create({ id: 'f2', type: CustomFieldType.Text });
  const customFields = [date, text];
  const { current } = renderAt('/', () => {
    const [filters, setFilters] = useFilterSearchParams<CardFilters>(emptyCardFilters);
    const [customValues, setCustomValue] = useCustomFieldFilters({ customFields, filters, setFilters });
    return { filters, customValues, setCustomValue, ...useCardsFilterSearchParams({ filters, setFilters }) };
  });
  // Each call has to build on the result of the one before. Ann is added and removed again, which
  // leaves only Bob.
  act(() => {
    current.value.toggleAssignee('ann');
    current.value.toggleAssignee('bob');
    current.value.toggleAssignee('ann');
    current.value.setCustomValue(date, { type: 'preset', value: 'noDate' });
    current.value.setCustomValue(text, '!empty');
  });
  expect(current.value.filters).toEqual({ assignees: ['bob'], f1: 'noDate__n', f2: '!empty' });
  // Counts `assignees`, `f1` and `f2`, as custom fields are kept under their own ids beside the
  // built-in filters.
  expect(current.value.activeFiltersCount).toBe(3);
  expect([...current.value.customValues]).toEqual([
    ['f1', { type: 'preset', value: 'noDate', onlyDue: false }],
    ['f2', '!empty'],
  ]);
  act(() => current.value.setCustomValue(text, null));
  expect([...current.value.customValues.keys()]).toEqual(['f1']);
});
