/*
 * Tests the attachments of a card in a real browser, both in the card's pane and in table cells.
 * Pasting and dragging are simulated by events on the body, whose return value tells whether the
 * page prevented the browser's own action. The tests then check the dialogs, the store and the
 * calls of the mocked `fetch`, as a refused file must not cause a request.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderCardPane, renderWithBoard, SERVICE } from '../../../../../test/pages/renderCardPane';
import { TEAMS_FILE_SIZE_LIMIT } from '../../../../model/config/limits';
import { DesktopIpcAction } from '../../../../model/ipc/DesktopIpcAction';
import { CardTableFileAttachments } from './CardTableFileAttachments';

const DROP_HINT = 'Drop attachments here';

/** Returns whether the browser's default action was allowed. */
function send(type: string, { text, size = 1 }: { text?: string; size?: number | null } = {}): boolean {
  // A size of `null` stands for a drag without files. Any other size is only claimed by the file,
  // whose content stays one byte long.
  const files =
    size === null ? [] : [Object.defineProperty(new File(['x'], 'plan.txt'), 'size', { value: size })];
  const data = { files, types: [files.length > 0 && 'Files', text && 'text/plain'] };
  const event = new Event(type, { bubbles: true, cancelable: true });
  // The same data is attached under both names, because paste events are read through
  // `clipboardData` and drag events through `dataTransfer`. The result is false if a listener
  // called `preventDefault`.
  return fireEvent(document.body, Object.assign(event, { dataTransfer: data, clipboardData: data }));
}

test.each(['paste', 'drop'])('a %s uploads the file, and a failure says so', async (type) => {
  const { fetch, sync } = await renderCardPane();
  send(type);
  await screen.findByRole('dialog', { name: 'Error' });
  // The type in the address shows that the file is uploaded for a card rather than a task.
  expect(String(fetch.mock.calls[0]?.[0])).toContain('UploadType=card_attachment');
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }));
  await waitFor(() => expect(screen.queryByText('plan.txt')).toBeNull());
  expect(sync.read().cardAttachment.size).toBe(0);
});

test('pasted text with a picture, dragged text and a file that is too big upload nothing', async () => {
  const { fetch } = await renderCardPane();
  // Copied table cells can come with a picture of themselves. The text is what the user means to
  // paste, so the file beside it must be ignored.
  send('paste', { text: 'cells' });
  // Dragged text contains no files, so the browser keeps its default action and the hint stays
  // away.
  expect([send('dragover', { text: 'word', size: null }), screen.queryByText(DROP_HINT)]).toEqual([
    true,
    null,
  ]);
  send('drop', { size: TEAMS_FILE_SIZE_LIMIT + 1 });
  await screen.findByRole('dialog', { name: 'File is too big' });
  expect([screen.queryByText('plan.txt'), fetch.mock.calls]).toEqual([null, []]);
});

test('a dropped folder is refused as something that cannot be attached', async () => {
  // A dropped folder looks like a file until its content is read, which then fails. Rejecting the
  // read imitates that, since a test can't drop a real folder.
  vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValue(new DOMException('', 'NotReadableError'));
  await renderCardPane();
  send('drop');
  await screen.findByRole('dialog', { name: 'Invalid file type' });
});

test('the hint stays while a drag moves between elements', async () => {
  await renderCardPane();
  // Moving between two elements fires such events in quick succession, so the hint must survive
  // the `dragleave` at first. As no further drag event follows here, it then disappears.
  for (const type of ['dragenter', 'dragleave']) send(type);
  expect(screen.queryByText(DROP_HINT)).not.toBeNull();
  await waitFor(() => expect(screen.queryByText(DROP_HINT)).toBeNull());
});

test("a viewer's drop neither uploads the file nor lets the window open it", async () => {
  const { fetch } = await renderCardPane({ permissions: [] });
  // False means that the default was prevented. Otherwise the browser would open the dropped file
  // in place of the page, even though this user may not upload it.
  expect([send('dragover'), screen.queryByText(DROP_HINT), send('drop')]).toEqual([false, null, false]);
  // An upload would have sent its request by the time the menu is open.
  await userEvent.click(screen.getByRole('button', { name: 'More options' }));
  await screen.findByRole('button', { name: 'Copy link' });
  expect(fetch.mock.calls).toEqual([]);
});

test('a OneDrive file opens in the browser, and a Box file in a frame that cannot navigate the window', async () => {
  // The mock keeps a real window from opening and records the address.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await renderCardPane({
    records: {
      cardAttachment: [
        { id: 'a', cardId: 'card', displayName: 'a.png', type: 'onedrive', url: 'https://files.example/a' },
        {
          id: 'b',
          cardId: 'card',
          displayName: 'b.png',
          type: 'box',
          embedUrl: 'https://files.invalid/embed/s/b',
        },
      ],
    },
  });
  await userEvent.click(screen.getByRole('button', { name: 'a.png' }));
  expect(open.mock.calls).toEqual([['https://files.example/a', '_blank']]);
  open.mockRestore();
  await userEvent.click(screen.getByRole('button', { name: 'b.png' }));
  const frame = (await screen.findByRole('dialog', { name: 'b.png' })).querySelector('iframe');
  expect(frame?.src).toBe('https://files.invalid/embed/s/b');
  // The pattern matches only if `top-navigation` occurs nowhere in the attribute. A missing
  // attribute fails too, so the frame must have a sandbox.
  expect(frame?.getAttribute('sandbox')).toMatch(/^(?!.*top-navigation)/);
});

test('a thumbnail in a table cell opens the gallery at its own file', async () => {
  // The records are listed in the opposite order of their creation dates. The button for `second`
  // is therefore at index 1 although its record comes first, and an index into the unsorted
  // records would open the wrong file.
  await renderWithBoard(<CardTableFileAttachments cardId="card" disabled={false} width={100} />, {
    records: {
      cardAttachment: [
        { id: 'b', cardId: 'card', displayName: 'second', creationDate: 2, url: '' },
        { id: 'a', cardId: 'card', displayName: 'first', creationDate: 1, url: `${SERVICE}/files/a` },
      ],
    },
  });
  await expect
    .poll(async () => (await screen.findAllByRole('button')).map(({ ariaLabel }) => ariaLabel))
    .toEqual(['first', 'second']);
  await userEvent.click(screen.getByRole('button', { name: 'second' }));
  await screen.findByRole('dialog', { name: 'second' });
});

test('a thumbnail that could not be loaded is loaded again when the service can be reached', async () => {
  const file = { id: 'a', cardId: 'card', displayName: 'oak.png', url: 'https://files.example/oak.png' };
  const { desktop } = await renderWithBoard(
    <CardTableFileAttachments cardId="card" disabled={false} width={100} />,
    { records: { cardAttachment: [{ ...file, mimeType: 'image/png' }] } },
  );
  const thumbnail = await screen.findByRole('button', { name: 'oak.png' });
  // The error is fired by hand, so the test doesn't depend on how quickly a real request fails.
  fireEvent.error(thumbnail.querySelector('img') as Element);
  expect(thumbnail.querySelector('img')).toBeNull();
  const setOnline = (isOnline: boolean) => {
    const event = { type: 'connectivity-change', isOnline, isSyncing: false, lastUpdate: 1 };
    act(() => desktop.broadcast(DesktopIpcAction.SYNC_EVENT, { fromId: 'main', type: event.type, event }));
  };
  // The connection has to be lost before it can return. The picture comes back without a click, so
  // the change alone must trigger the retry.
  setOnline(false);
  setOnline(true);
  expect(thumbnail.querySelector('img')).not.toBeNull();
});

test('a failed upload from a table cell says so once', async () => {
  // With two cells on the page, an error shown by each of them would open two dialogs, and
  // `findByRole` fails if it finds more than one.
  const cells = ['card', 'other'].map((id) => (
    <CardTableFileAttachments key={id} cardId={id} disabled={false} width={100} />
  ));
  await renderWithBoard(cells);
  const [input] = await screen.findAllByLabelText<HTMLInputElement>('Attachment');
  await userEvent.upload(input as HTMLInputElement, new File(['x'], 'plan.txt'));
  await screen.findByRole('dialog', { name: 'Error' });
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }));
  // One click has to be enough to close everything, so no second dialog may be waiting behind the
  // first.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});
