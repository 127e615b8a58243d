import { cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { ACCOUNT_FILE_SIZE_LIMIT } from '../../../model/config/limits';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { ImageView, type ImageViewHandle } from './ImageView';
import { TaskAttachments } from './TaskAttachments';
// Loaded with the test: the first gallery would be long in coming.
import './FileAttachmentsGallery';

const SERVICE = 'http://127.0.0.1:1';
const LONG_TEXT = 'oak '.repeat(2500);

const fetchFake = async (address: string | URL | Request) =>
  String(address).endsWith('long.txt') ? new Response(LONG_TEXT) : new Response('Not found', { status: 404 });

beforeEach(() => {
  const meta = Object.assign(document.createElement('meta'), { name: 'velmo-service', content: SERVICE });
  document.head.append(meta);
  vi.stubGlobal('fetch', fetchFake);
  return () => meta.remove();
});

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

async function show(...files: [name: string, mimeType: string, url?: string][]) {
  const { wrapper, sync } = await createStoreWrapper({
    task: [{ id: 'task' }],
    attachment: files.map(([id, mimeType, url = `${SERVICE}/files/${id}`]) => ({
      id,
      globalTaskId: 'task',
      displayName: id,
      mimeType,
      url,
    })),
  });
  render(<TaskAttachments id="task" disabled={false} />, { wrapper });
  return sync;
}

function drop(...sizes: number[]): void {
  const files = sizes.map((size) =>
    Object.defineProperty(new File(['x'], 'plan.txt'), 'size', { value: size }),
  );
  const event = Object.assign(new Event('drop', { bubbles: true }), { dataTransfer: { files } });
  fireEvent(screen.getByText('Click to add / drop your files here'), event);
}

test('of several files none is sent when one is too big', async () => {
  await show();
  drop(1, ACCOUNT_FILE_SIZE_LIMIT + 1, 1);
  const dialog = await screen.findByRole('dialog', { name: 'File is too big' });
  expect(dialog.textContent).toContain('below 100MB');
  expect(screen.queryByText('plan.txt')).toBeNull();
});

test('an upload that fails says so, and is forgotten with the message', async () => {
  const sync = await show();
  drop(1);
  await screen.findByRole('dialog', { name: 'Error' });
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect([screen.queryByText('plan.txt'), sync.read().attachment.size]).toEqual([null, 0]);
});

test('the gallery goes round the files, shows texts whole and no error page as a text', async () => {
  const sync = await show(['long.txt', 'text/plain'], ['gone.txt', 'text/plain']);
  await waitFor(() => expect(document.querySelector('pre')?.textContent).toHaveLength(500));
  await userEvent.click(screen.getByRole('button', { name: 'gone.txt' }));
  const gallery = await screen.findByRole('dialog', { name: 'gone.txt' });
  expect((await within(gallery).findByRole('alert')).textContent).toBe('An error occurred');

  await userEvent.keyboard('{ArrowRight}');
  await waitFor(() => expect(gallery.querySelector('pre')?.textContent).toBe(LONG_TEXT));
  await userEvent.keyboard('{ArrowLeft}');
  await screen.findByRole('dialog', { name: 'gone.txt' });

  await userEvent.click(within(gallery).getByRole('button', { name: 'Close' }));
  await userEvent.click(screen.getByRole('button', { name: 'Delete gone.txt' }));
  expect(sync.read().attachment.get('gone.txt')?.deleted).toBe(1);
});

test.each(['javascript:alert(1)', 'data:text/html,hi', 'http://elsewhere.example/a.pdf', 'not an address'])(
  'the address %s is put into no frame and no link',
  async (url) => {
    await show(['plan.pdf', 'application/pdf', url]);
    await userEvent.click(screen.getByRole('button', { name: 'plan.pdf' }));
    await screen.findByRole('dialog', { name: 'plan.pdf' });
    expect(document.body.querySelectorAll('iframe, a')).toHaveLength(0);
  },
);

test('a picture starts fitted and zooms in steps of a fifth of its size, down to a twentieth', async () => {
  const url = Object.assign(document.createElement('canvas'), { width: 2000, height: 1000 }).toDataURL();
  const view = { current: null as ImageViewHandle | null };
  const { wrapper } = await createStoreWrapper({});
  render(
    <div style={{ inlineSize: 1000, blockSize: 700 }}>
      <ImageView ref={view} name="Plan" url={url} />
    </div>,
    { wrapper },
  );
  const image = await screen.findByRole<HTMLImageElement>('img', { name: 'Plan' });
  const expectSize = (...size: number[]) => waitFor(() => expect([image.width, image.height]).toEqual(size));
  await expectSize(1000, 500);
  for (const [direction, width] of [
    [1, 1400],
    [-1, 1000],
    [-1, 600],
    [-1, 200],
    [-1, 100],
  ] as const) {
    view.current?.zoom(direction);
    await expectSize(width, width / 2);
  }
});
