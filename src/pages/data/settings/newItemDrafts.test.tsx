/*
 * Follows the drafts of two fields through session storage, from typing to closing, with fake
 * timers controlling the delayed writes.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { NEW_ITEM_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import { getUserSessionStorageKeyNameInStorage } from '../../auth/userSessionStorageKeys';
import { useKeepItemDraft } from './newItemDrafts';

const STORED_NAME = getUserSessionStorageKeyNameInStorage(NEW_ITEM_DRAFTS_USS_KEY);

afterEach(() => void vi.useRealTimers());

test('a half-typed item is kept for its place until it is added or its field closes', async () => {
  const work = await renderWithRecords({}, () => ({
    keepTask: useKeepItemDraft('work'),
    keepSubTask: useKeepItemDraft('task'),
  }));
  // The drafts are JSON stored within a JSON string, so they are parsed twice. The fallback is
  // encoded twice as well.
  const readDrafts = () => JSON.parse(JSON.parse(work.desktop.stored.get(STORED_NAME) ?? '"{}"'));
  const { keepTask, keepSubTask } = work.result.current;
  vi.useFakeTimers();
  keepTask('Buy milk');
  keepSubTask('Ask Tom');
  // Nothing is written until the timers run.
  expect(readDrafts()).toEqual({});
  vi.runAllTimers();
  expect(readDrafts()).toEqual({ work: 'Buy milk', task: 'Ask Tom' });

  keepTask('');
  vi.runAllTimers();
  expect(readDrafts()).toEqual({ task: 'Ask Tom' });

  // This write is still pending when the fields close. Neither the new text nor the stored "Ask
  // Tom" may remain afterwards.
  keepSubTask('Ask Tom again');
  work.unmount();
  expect(readDrafts()).toEqual({});
});
