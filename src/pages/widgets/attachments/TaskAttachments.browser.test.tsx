/*
 * Tests the attachments of a task in a real browser: uploads by dropping, the gallery, deletion
 * and the image viewer. Each test fills its own store, and a stubbed `fetch` answers from a small
 * table of files or with a 404. Most tests act through the page and then look at the dialogs,
 * while some also read or update the store through the returned `sync`. The image tests render the
 * viewer alone, in a box of fixed size, so that widths and positions can be calculated.
 */
import { act, cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { ACCOUNT_FILE_SIZE_LIMIT } from '../../../model/config/limits';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { removeAttachment } from '../../data/attachments/attachmentUpdates';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { ImageView, type ImageViewHandle } from './ImageView';
import { TaskAttachments } from './TaskAttachments';
// Preloads the lazy gallery module, whose first load would otherwise slow down a test.
import './FileAttachmentsGallery';

const SERVICE = 'http://127.0.0.1:1';
/**
 * Four characters repeated 2500 times give 10,000, far more than the preview in the list shows, so
 * a truncated text can't pass for the full one.
 */
const LONG_TEXT = 'oak '.repeat(2500);

/**
 * The two CSV files hold the same text in different encodings. A string body is sent as UTF-8,
 * whereas the array has one byte per character, which works because each character code here is
 * below 256.
 */
const FILES: Record<string, BodyInit> = {
  'long.txt': LONG_TEXT,
  'utf-8.csv': 'Siân,£37.50',
  'windows-1252.csv': Uint8Array.from('Siân,£37.50', (character) => character.charCodeAt(0)),
};

const fetchFake = async (url: string | URL | Request) => {
  // Only the last part of the path counts, so `/files/long.txt` finds `long.txt`. A name that
  // isn't in the table gets the 404.
  const file = FILES[String(url).split('/').at(-1) ?? ''];
  return file ? new Response(file) : new Response('Not found', { status: 404 });
};

beforeEach(() => {
  const meta = Object.assign(document.createElement('meta'), { name: 'velmo-service', content: SERVICE });
  document.head.append(meta);
  vi.stubGlobal('fetch', fetchFake);
  // Vitest runs the returned function after each test, so the meta elements don't pile up in the
  // head.
  return () => meta.remove();
});

afterEach(() => {
  cleanup();
  // This also removes the stubs that the offline tests put in place of the shared one.
  vi.unstubAllGlobals();
});

/**
 * The name also serves as the ID of the record and, unless a URL is given, as the end of its
 * address. That is how a test chooses which answer the stub gives.
 */
async function renderAttachments(...files: [name: string, mimeType: string, url?: string][]) {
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

/**
 * The size is overridden on each file, so a file above the limit needs no real content. The
 * transfer data is attached to a plain event, which bubbles up from the body.
 */
function drop(...sizes: number[]): void {
  const files = sizes.map((size) =>
    Object.defineProperty(new File(['x'], 'plan.txt'), 'size', { value: size }),
  );
  const dataTransfer = { files, types: ['Files'] };
  const event = Object.assign(new Event('drop', { bubbles: true, cancelable: true }), { dataTransfer });
  fireEvent(document.body, event);
}

test('uploads none of the dropped files if one is too big', async () => {
  await renderAttachments();
  // The file in the middle is one byte over the limit, with an acceptable one on either side, so
  // neither an earlier nor a later file may slip through.
  drop(1, ACCOUNT_FILE_SIZE_LIMIT + 1, 1);
  const dialog = await screen.findByRole('dialog', { name: 'File is too big' });
  expect(dialog.textContent).toContain('below 100MB');
  expect(screen.queryByText('plan.txt')).toBeNull();
});

test('a file that is dropped on a dialog does not go to the task behind it', async () => {
  const { wrapper } = await createStoreWrapper({ task: [{ id: 'task' }] });
  const page = (isDialogOpen: boolean) => (
    <>
      <TaskAttachments id="task" disabled={false} />
      <BackdropModal isVisible={isDialogOpen}>Profile picture</BackdropModal>
    </>
  );
  const { rerender } = render(page(true), { wrapper });
  drop(1);
  // The same components stay mounted while the dialog closes, so the second drop shows that
  // dropping works again. Had the first drop been accepted too, there would be two entries.
  rerender(page(false));
  drop(1);
  expect(await screen.findAllByText('plan.txt')).toHaveLength(1);
});

test('a failed upload shows an error, and dismissing the error removes the upload', async () => {
  const sync = await renderAttachments();
  drop(1);
  await screen.findByRole('dialog', { name: 'Error' });
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The store is checked as well as the page, because an entry could disappear from the list while
  // its record stayed behind.
  expect([screen.queryByText('plan.txt'), sync.read().attachment.size]).toEqual([null, 0]);
});

test('the gallery wraps around, shows text files in full and shows an error for a missing file', async () => {
  const sync = await renderAttachments(['long.txt', 'text/plain'], ['gone.txt', 'text/plain']);
  // The list shows the first 500 of the 10,000 characters. The gallery has to show them all
  // further down.
  await waitFor(() => expect(document.querySelector('pre')?.textContent).toHaveLength(500));
  await userEvent.click(screen.getByRole('button', { name: 'gone.txt' }));
  const gallery = await screen.findByRole('dialog', { name: 'gone.txt' });
  await expect
    .poll(async () => (await within(gallery).findByRole('alert')).textContent)
    .toBe('An error occurred');

  // `gone.txt` is the last of the two files, so going right wraps around to the first, and going
  // left from there wraps back to the last.
  await userEvent.keyboard('{ArrowRight}');
  await waitFor(() => expect(gallery.querySelector('pre')?.textContent).toBe(LONG_TEXT));
  await userEvent.keyboard('{ArrowLeft}');
  await screen.findByRole('dialog', { name: 'gone.txt' });

  await userEvent.click(within(gallery).getByRole('button', { name: 'Close' }));
  await userEvent.click(screen.getByRole('button', { name: 'Delete gone.txt' }));
  const question = within(await screen.findByRole('dialog', { name: 'Are you sure?' }));
  // Asking the question must not delete anything yet. A confirmed deletion keeps the record and
  // sets its flag from 0 to 1.
  expect(sync.read().attachment.get('gone.txt')?.deleted).toBe(0);
  await userEvent.click(question.getByRole('button', { name: 'Delete' }));
  expect(sync.read().attachment.get('gone.txt')?.deleted).toBe(1);
});

// Decoding the single-byte file as UTF-8 would replace the accent and the pound sign, so both
// encodings must lead to the same text.
test.each(['utf-8.csv', 'windows-1252.csv'])('shows the accents and pound signs of %s', async (name) => {
  await renderAttachments([name, 'text/csv']);
  await userEvent.click(screen.getByRole('button', { name }));
  await waitFor(() => expect(document.querySelector('pre')?.textContent).toBe('Siân,£37.50'));
});

test('a photo that the browser can not display is offered for download', async () => {
  await renderAttachments(['photo.heic', 'image/heic']);
  await userEvent.click(screen.getByRole('button', { name: 'photo.heic' }));
  const gallery = within(await screen.findByRole('dialog', { name: 'photo.heic' }));
  // The download is offered only after the image has failed to load, which may take longer than
  // the default wait.
  await gallery.findByText('Download', {}, { timeout: 5000 });
});

test('offline, a file that is not in the cache says so, and appears once the service responds', async () => {
  let isOnline = false;
  vi.stubGlobal('fetch', async (url: string) => {
    // A rejection with a `TypeError` is how `fetch` reports a network failure, as opposed to a
    // 404, which is a response.
    if (!isOnline) throw new TypeError('Failed to fetch');
    return fetchFake(url);
  });
  await renderAttachments(['long.txt', 'text/plain']);
  await userEvent.click(screen.getByRole('button', { name: 'long.txt' }));
  const gallery = await screen.findByRole('dialog', { name: 'long.txt' });
  expect((await within(gallery).findByRole('alert')).textContent).toContain('You’re offline');
  isOnline = true;
  // Nothing is clicked after the connection returns, so the text can appear only if the view tries
  // again by itself. The longer timeout leaves room for that.
  await expect.poll(() => gallery.querySelector('pre')?.textContent, { timeout: 5000 }).toBe(LONG_TEXT);
});

test('offline, a video says so, and why it can not be played once the service responds', async () => {
  let isOnline = false;
  vi.stubGlobal('fetch', async (url: string) => {
    if (!isOnline) throw new TypeError('Failed to fetch');
    return fetchFake(url);
  });
  await renderAttachments(['film.webm', 'video/webm']);
  await userEvent.click(screen.getByRole('button', { name: 'film.webm' }));
  const gallery = within(await screen.findByRole('dialog', { name: 'film.webm' }));
  expect((await gallery.findByRole('alert')).textContent).toContain('You’re offline');
  isOnline = true;
  // The stub has no `film.webm`, so once online it answers with a 404. The message must then
  // change from being offline to the film being unplayable.
  await gallery.findByText(/could not be played/, {}, { timeout: 5000 });
  expect(gallery.queryByRole('alert')).toBeNull();
});

test.each(['javascript:alert(1)', 'data:text/html,hi', 'http://elsewhere.example/a.pdf', 'not an address'])(
  'the unsafe URL %s is not used in an iframe or a link',
  async (url) => {
    await renderAttachments(['plan.pdf', 'application/pdf', url]);
    await userEvent.click(screen.getByRole('button', { name: 'plan.pdf' }));
    await screen.findByRole('dialog', { name: 'plan.pdf' });
    // The whole body is searched, because the gallery is a dialog and might not be inside the
    // element that the test rendered.
    expect(document.body.querySelectorAll('iframe, a')).toHaveLength(0);
  },
);

/** Simulates a deletion on another device. */
function deleteElsewhere(sync: Awaited<ReturnType<typeof renderAttachments>>, id: string): void {
  const attachment = sync.read().attachment.get(id);
  act(() => sync.update((attachment && removeAttachment({ attachment })) ?? {}));
}

test('the gallery stays on its file when an earlier one is deleted', async () => {
  const sync = await renderAttachments(
    ['a.txt', 'text/plain'],
    ['b.txt', 'text/plain'],
    ['c.txt', 'text/plain'],
  );
  await userEvent.click(await screen.findByRole('button', { name: 'b.txt' }));
  await screen.findByRole('dialog', { name: 'b.txt' });
  // This moves `b.txt` from index 1 to index 0. A gallery that remembered only the index would now
  // show `c.txt`.
  deleteElsewhere(sync, 'a.txt');
  // Waiting for the entry to go ensures that the list has rendered the deletion before the gallery
  // is checked.
  await waitFor(() => expect(screen.queryByLabelText('Delete a.txt')).toBeNull());
  expect(screen.getByRole('dialog', { name: 'b.txt' })).toBeTruthy();
});

test('the gallery says that its file has been deleted and leads on to the others', async () => {
  const sync = await renderAttachments(
    ['a.txt', 'text/plain'],
    ['b.txt', 'text/plain'],
    ['c.txt', 'text/plain'],
  );
  await userEvent.click(screen.getByRole('button', { name: 'b.txt' }));
  // Deletes the file while the gallery shows it, then expects the notice in its place and no link
  // to the file any more.
  const expectDeleted = async (name: string) => {
    const gallery = await screen.findByRole('dialog', { name });
    deleteElsewhere(sync, name);
    await within(gallery).findByText('This file has been deleted.');
    expect(gallery.querySelector('a')).toBeNull();
  };
  await expectDeleted('b.txt');
  // From the deleted `b.txt`, right leads to `c.txt`. Once that is deleted too, left has to skip
  // `b.txt` and reach `a.txt`, the only file that remains.
  await userEvent.keyboard('{ArrowRight}');
  await expectDeleted('c.txt');
  await userEvent.keyboard('{ArrowLeft}');
  await expectDeleted('a.txt');
  await userEvent.click(screen.getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

/** Shows an image of 2000 by 1000 pixels in a box of 1000 by 700. */
async function renderImage() {
  // A blank canvas gives an image of an exact size without a request. Its width is what limits it
  // in the box, so it's first shown at 1000 by 500.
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
  return { view, image };
}

test('an image initially fits its container and zooms in steps of 20%, down to 5%', async () => {
  const { view, image } = await renderImage();
  const expectSize = (...size: number[]) => waitFor(() => expect([image.width, image.height]).toEqual(size));
  await expectSize(1000, 500);
  // The fitted image is at 50%. The steps lead to 70%, 50%, 30% and 10%, and the last one would be
  // -10%, which is raised to 5%, or 100 of 2000 pixels.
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

test('zooming keeps what is in the middle there', async () => {
  const { view, image } = await renderImage();
  await waitFor(() => expect(image.width).toBe(1000));
  const box = image.parentElement as HTMLElement;
  const zoom = (...directions: (1 | -1)[]) => {
    // The handle is read anew for each step, because every zoom renders at once and replaces it. A
    // handle kept from before the loop would start each step from the old width.
    for (const direction of directions) view.current?.zoom(direction);
  };
  /** Returns which point of the image, in its own pixels, is in the middle of the box. */
  const readMiddle = () => {
    const [outer, inner] = [box.getBoundingClientRect(), image.getBoundingClientRect()];
    return [
      ((outer.left + box.clientWidth / 2 - inner.left) / inner.width) * 2000,
      ((outer.top + box.clientHeight / 2 - inner.top) / inner.height) * 1000,
    ];
  };
  const expectMiddle = (x: number, y: number) => {
    const [actualX = 0, actualY = 0] = readMiddle();
    // Scroll offsets and sizes may be rounded, so a distance of less than 10 image pixels is
    // accepted.
    expect(Math.hypot(actualX - x, actualY - y)).toBeLessThan(10);
  };
  // Three steps lead from 50% to 110%, where the image is 2200 by 1100 and can be scrolled both
  // ways in the box.
  zoom(1, 1, 1);
  expectMiddle(1000, 500);
  // At 110%, 220 by 110 pixels on the screen are 200 by 100 in the image, which moves the middle
  // from (1000, 500) to (1200, 600).
  box.scrollBy(220, 110);
  expectMiddle(1200, 600);
  zoom(1, 1, -1);
  expectMiddle(1200, 600);
});

test("a direction override can't disguise a file's extension", async () => {
  // The character reverses the text after it, so the name would look as if it ended in `.jpg`. The
  // URL is given explicitly, as the default one would contain the name and its override.
  await renderAttachments(['photo\u202egpj.exe', 'application/octet-stream', `${SERVICE}/files/key`]);
  await userEvent.click(screen.getByRole('button', { name: 'photogpj.exe' }));
  await screen.findByRole('dialog', { name: 'photogpj.exe' });
  expect(document.body.innerHTML).not.toContain('\u202e');
});
