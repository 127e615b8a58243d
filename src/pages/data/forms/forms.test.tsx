/*
 * Tests the hook's loading and saving against a replaced `fetch`, and `keepLaterEdits` as a plain
 * function. The two hook tests use different board IDs and so different atoms, which keeps their
 * lists apart.
 */
import { act, cleanup } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { createBoardForm, keepLaterEdits } from './boardFormChanges';
import { useBoardForms } from './useBoardForms';

document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/**
 * The form and its name field get the same ID here, which makes the results predictable.
 */
function createForm(id: string, name: string) {
  const form = createBoardForm({
    boardId: 'orders',
    targetSectionId: 's',
    nameAlias: 'Title',
    createId: () => id,
  });
  return { ...form, name };
}

test('after a failed load there are no forms, and saving one loads the others too', async () => {
  const [old, added] = [createForm('old', 'Old'), createForm('new', 'New')];
  let isDown = true;
  vi.spyOn(window, 'fetch').mockImplementation(async (_, init) => {
    if (isDown) return new Response('{}', { status: 500 });
    // A POST echoes the sent form, while the list holds only `old`, so `added` can get into the
    // result only through the hook's own insertion.
    return Response.json(init?.method === 'POST' ? JSON.parse(String(init.body)) : [old]);
  });
  const { result } = await renderWithRecords({}, () => useBoardForms('orders'));
  await act(() => result.current.load());
  expect(result.current.forms).toEqual([]);

  isDown = false;
  // The failed load left `isLoaded` false, so saving first reloads `[old]` and then appends
  // `added`.
  await act(async () => void (await result.current.save(added)));
  expect(result.current.forms).toEqual([old, added]);
});

test("every load shows other members' changes, and a failed one keeps the list", async () => {
  let response = () => Response.json([createForm('form', 'Order')]);
  // Calls the current `response` each time, because the body of a `Response` can be read only
  // once.
  vi.spyOn(window, 'fetch').mockImplementation(async () => response());
  const { result } = await renderWithRecords({}, () => useBoardForms('shared'));
  await act(() => result.current.load());
  response = () => Response.json([createForm('form', 'Order a bowl')]);
  await act(() => result.current.load());
  expect(result.current.forms).toMatchObject([{ name: 'Order a bowl' }]);
  response = () => new Response('{}', { status: 500 });
  await act(() => result.current.load());
  expect(result.current.forms).toMatchObject([{ name: 'Order a bowl' }]);
});

test('an upload that ends while the form is being saved is kept', () => {
  const sent = createForm('form', 'Order');
  // Only `logoImage` differs from `sent`, so it alone is laid over the saved config and the
  // service's description survives.
  const withLogo = { ...sent, config: { ...sent.config, logoImage: 'logo.png' } };
  const saved = { ...sent, config: { ...sent.config, description: 'set by the service' } };
  expect(keepLaterEdits(saved, sent, withLogo).config).toEqual({ ...saved.config, logoImage: 'logo.png' });
});
