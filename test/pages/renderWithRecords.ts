import { renderHook } from '@testing-library/react';
import { createStoreWrapper, type TestRecords } from './createStoreWrapper';

/** Renders hooks against a store that holds the given records. */
export async function renderWithRecords<Result>(records: TestRecords, useHooks: () => Result) {
  const { wrapper, ...fakes } = await createStoreWrapper(records);
  return { ...fakes, ...renderHook(useHooks, { wrapper }) };
}
