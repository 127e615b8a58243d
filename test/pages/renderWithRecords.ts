import { renderHook } from '@testing-library/react';
import { createStoreWrapper, type TestRecords } from './createStoreWrapper';

/** Runs hooks in a page that holds the records. */
export async function renderWithRecords<Result>(records: TestRecords, useHooks: () => Result) {
  const { wrapper, ...frame } = await createStoreWrapper(records);
  return { ...frame, ...renderHook(useHooks, { wrapper }) };
}
