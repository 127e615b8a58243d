import { renderHook } from '@testing-library/react';
import { createStoreFrame, type TestRecords } from './createStoreFrame';

/** Runs hooks in a page that holds the records. */
export async function renderWithRecords<Result>(records: TestRecords, useHooks: () => Result) {
  const { wrapper, ...frame } = await createStoreFrame(records);
  return { ...frame, ...renderHook(useHooks, { wrapper }) };
}
