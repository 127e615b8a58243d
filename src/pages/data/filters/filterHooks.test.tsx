/*
 * Tests the filter hooks against a real in-memory router, because the URL is where they keep their
 * state. `renderAt` mounts a hook at a given URL and returns the router along with the hook's
 * result, so a test can change filters through the hook and then check both the address and the
 * parsed values.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { createContext, type ReactNode, useContext } from 'react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { afterEach, expect, test } from 'vitest';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { type CardFilters, emptyCardFilters, emptyTaskFilters } from './FilterState';
import { useCardsFilterSearchParams } from './useCardsFilterSearchParams';
import { useCustomFieldFilters } from './useCustomFieldFilters';
import { useFilterSearchParams } from './useFilterSearchParams';
import { useTasksFilterSearchParams } from './useTasksFilterSearchParams';

afterEach(cleanup);

/**
 * The route element is created once with the router, so the hook's changing children reach it
 * through this context instead of through props.
 */
const PageContent = createContext<ReactNode>(null);

function Page() {
  return useContext(PageContent);
}

function renderAt<Result>(url: string, useHook: () => Result) {
  // Created outside the wrapper, so the location survives re-renders.
  const router = createMemoryRouter([{ path: '*', element: <Page /> }], { initialEntries: [url] });
  const { result } = renderHook(useHook, {
    wrapper: ({ children }) => (
      <PageContent value={children}>
        <RouterProvider router={router} />
      </PageContent>
    ),
  });
  return { router, result };
}

const useTaskFilters = () => {
  const [filters, setFilters] = useFilterSearchParams(emptyTaskFilters);
  return useTasksFilterSearchParams({ filters, setFilters });
};

test('stores filters in the URL next to other parameters and removes them when cleared', () => {
  const { router, result } = renderAt('/tasks/all?d=1', useTaskFilters);
  // Keeps the callbacks of the first render, so that both changes below are made with the same, by
  // then outdated, filters.
  const before = result.current;

  // Two changes before a re-render: the second must not undo the first.
  act(() => {
    before.onChange({ type: 'labels', value: ['red', 'unlabeled'] });
    before.onChange({ type: 'dueDate', value: { type: 'preset', value: 'today', onlyDue: true } });
  });
  const { pathname, search } = router.state.location;
  expect(pathname).toBe('/tasks/all');
  expect(Object.fromEntries(new URLSearchParams(search))).toEqual({
    d: '1',
    filters: '{"labels":["red","unlabeled"],"dueDate":"today__y"}',
  });
  // The count is by filter and not by value: two labels and one due date make 2.
  expect(result.current).toMatchObject({
    activeFiltersCount: 2,
    values: { labels: ['red', 'unlabeled'], dueDate: { value: 'today', onlyDue: true }, done: [] },
  });

  const { labels } = result.current.readonlyFilterState.payload;
  act(() => result.current.onChange({ type: 'done', value: ['y'] }));
  // Compares identity, not content: changing `done` must not create a new label set, or memoized
  // consumers would recompute.
  expect(result.current.readonlyFilterState.payload.labels).toBe(labels);

  act(() => result.current.reset());
  // Clearing removes the whole parameter instead of leaving an empty object, and keeps the
  // unrelated `d`.
  expect(router.state.location.search).toBe('?d=1');
  expect(result.current.readonlyFilterState.meta.isFilterActive).toBe(false);
});

// Users can edit the URL, so the hooks must tolerate JSON that isn't an object, broken JSON, a
// repeated parameter and a value of the wrong type.
test.each([
  'filters=null',
  'filters=5',
  'filters=[1]',
  'filters={',
  'filters={}&filters={}',
  'filters={"labels":5}',
])('a URL with %s applies no filters', (search) => {
  const { result } = renderAt(`/?${search}`, useTaskFilters);
  expect(result.current).toMatchObject({ activeFiltersCount: 0, values: { labels: [], dueDate: null } });
});

test('stores assignee and custom field filters for cards', () => {
  const date = CustomFieldRecord.create({ id: 'f1', type: CustomFieldType.Date });
  const text = CustomFieldRecord.create({ id: 'f2', type: CustomFieldType.Text });
  const customFields = [date, text];
  const { result } = renderAt('/', () => {
    const [filters, setFilters] = useFilterSearchParams<CardFilters>(emptyCardFilters);
    const [customValues, setCustomValue] = useCustomFieldFilters({ customFields, filters, setFilters });
    return { filters, customValues, setCustomValue, ...useCardsFilterSearchParams({ filters, setFilters }) };
  });
  act(() => {
    // Three toggles in one batch: "ann" is added and removed again, which leaves only "bob". This
    // works only if each toggle sees the result of the one before.
    result.current.toggleAssignee('ann');
    result.current.toggleAssignee('bob');
    result.current.toggleAssignee('ann');
    result.current.setCustomValue(date, { type: 'preset', value: 'noDate' });
    result.current.setCustomValue(text, '!empty');
  });
  // Custom field filters are stored under the field's ID, next to the built-in keys. The date
  // filter is stored as text, with "__n" because `onlyDue` wasn't set.
  expect(result.current.filters).toEqual({ assignees: ['bob'], f1: 'noDate__n', f2: '!empty' });
  // One for the assignees and one for each of the two custom fields.
  expect(result.current.activeFiltersCount).toBe(3);
  expect([...result.current.customValues]).toEqual([
    ['f1', { type: 'preset', value: 'noDate', onlyDue: false }],
    ['f2', '!empty'],
  ]);
  // Null removes the field's entry, so the map no longer has a key for it.
  act(() => result.current.setCustomValue(text, null));
  expect([...result.current.customValues.keys()]).toEqual(['f1']);
});
