/*
 * Checks how the query string switches flags on, when the notice about hosts is printed and when a
 * missing query is an error.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { readFeatureFlags } from './featureFlags';

afterEach(() => vi.restoreAllMocks());

// Only the exact value "1" turns a flag on. If a name is repeated, the last value wins, so "1"
// followed by "0" is off.
test.each([
  ['?FEATURE_NO_LOADER=1', true, false],
  ['?FEATURE_NO_LOADER=true', false, false],
  ['?NO_LOADER=1', false, false],
  ['?FEATURE_NO_LOADER=1&FEATURE_NO_LOADER=0', false, false],
  ['?FEATURE_API_HOST=a', false, true],
  ['?FEATURE_API_HOST=a&FEATURE_WS_API_HOST=b', false, false],
  ['?FEATURE_API_HOST=a&FEATURE_HTTP_SYNC_ONLY=1', false, false],
])('%s skips the loader: %s, and prints the notice about hosts: %s', (search, hasNoLoader, hasNotice) => {
  // The spy keeps the notice out of the test output and records whether it was printed.
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  const { FEATURE_NO_LOADER } = readFeatureFlags({ _INITIALIZE_LOCATION_SEARCH_: search });
  expect([FEATURE_NO_LOADER, info.mock.calls.length > 0]).toEqual([hasNoLoader, hasNotice]);
});

test('a missing query is an error only in a page that has a body', () => {
  expect(() => readFeatureFlags({ document: { body: {} } })).toThrow(ReferenceError);
  expect(readFeatureFlags({ document: { body: null } }).FEATURE_FORCE_CRASH).toBe(false);
});
