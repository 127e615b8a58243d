/*
 * Tests the upload manager without a page, by sending files to a running service and recording the
 * events it emits. Each test gets a new manager and an empty event list, and most wait for an
 * event before they assert. Faults are injected into the service beforehand to refuse, drop or
 * delay single requests. `uploadFiles` reports its outcome through events, while `uploadFile`
 * rejects its promise.
 */
import { sortBy } from 'es-toolkit';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { createAuthHeaders } from '../../src/model/http/createAuthHeaders';
import type { SyncStoreSnapshot } from '../../src/model/store/SyncStoreSnapshot';
import { ERROR_UPLOAD_TYPE_NOT_ALLOWED } from '../../src/pages/data/rest/serviceErrorCodes';
import { attachUploadedFile } from '../../src/pages/data/uploads/attachUploadedFile';
import { FileAttachmentUploadErrorType } from '../../src/pages/data/uploads/FileAttachmentUploadErrorRecord';
import type { UploadKind } from '../../src/pages/data/uploads/getFileUploadRequest';
import { S3UploadManager } from '../../src/pages/data/uploads/S3UploadManager';
import type { RunningService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { startServiceForPage } from './startServiceForPage';

let service: RunningService;
let device: TestDevice;
let manager: S3UploadManager;
/**
 * Pairs of an event's name and a copy of its content, in the order they were emitted. Progress
 * events are left out, so an upload that has ended counts as one entry.
 */
let events: [string, Readonly<Record<string, unknown>>][];

beforeAll(async () => {
  service = await startServiceForPage();
});
afterAll(() => service.close());

beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  device = await TestDevice.signIn(service.origin);
  // The token is read each time headers are created, so the manager follows the current `device`.
  manager = new S3UploadManager({ auth: { createHeaders: () => createAuthHeaders(device.token) } });
  events = [];
  manager.subscribeDone((event) => events.push(['done', { ...event }]));
  manager.subscribeError((event) => events.push(['error', { ...event }]));
  manager.subscribeAbort((event) => events.push(['abort', { ...event }]));
});

/**
 * The default name has a space and a letter outside ASCII, so the tests also show that such names
 * come through unchanged.
 */
const createFile = (name = 'Plan ü.txt', type = 'text/plain') => new File(['Buy milk'], name, { type });

/**
 * Works once per test: a second call would find the first event already in the list and return
 * that one.
 */
async function upload(kind: UploadKind = 'task_attachment', file = createFile()) {
  manager.uploadFiles([file], 'a task', kind);
  await vi.waitFor(() => expect(events).toHaveLength(1), { timeout: 30_000 });
  return events[0];
}

function injectFault(fault: object) {
  return fetch(`${service.origin}/__test/faults`, {
    method: 'POST',
    body: JSON.stringify({ times: 1, ...fault }),
  });
}

// The two kinds get different ids: 24 word characters or hyphens for a task, and eight hexadecimal
// digits with a hyphen at the start for a card.
test.each([
  ['task_attachment', /^[\w-]{24}$/],
  ['card_attachment', /^[0-9a-f]{8}-/],
] as const)('an uploaded %s can be downloaded from its URL', async (kind, id) => {
  const [name, file] = (await upload(kind)) ?? [];
  expect([name, file]).toMatchObject([
    'done',
    {
      fileId: expect.stringMatching(id),
      taskId: 'a task',
      originalFileName: 'Plan ü.txt',
      fileSize: 8,
      duration: null,
    },
  ]);
  // Sent without authorization headers, so the URL must work by itself.
  expect(await (await fetch(file?.url as string)).text()).toBe('Buy milk');
});

test.each([
  [
    'the storage rejects the file',
    { path: '/files/', status: 507 },
    FileAttachmentUploadErrorType.FAILED_TO_UPLOAD,
  ],
  [
    'the presigned POST request fails',
    { path: '/me/request_s3_presigned_post', status: 500 },
    FileAttachmentUploadErrorType.FAILED_TO_GET_UPLOAD_REQUEST,
  ],
  [
    'the service is unreachable',
    { path: '/me/request_s3_presigned_post', drop: true },
    FileAttachmentUploadErrorType.OFFLINE,
  ],
  [
    'the type is not allowed',
    {
      path: '/me/request_s3_presigned_post',
      status: 400,
      body: { error_code: ERROR_UPLOAD_TYPE_NOT_ALLOWED },
      contentType: 'application/json',
    },
    FileAttachmentUploadErrorType.UPLOAD_TYPE_NOT_ALLOWED,
  ],
])('emits an error when %s', async (_case, fault, type) => {
  await injectFault(fault);
  expect(await upload()).toMatchObject(['error', { taskId: 'a task', originalFileName: 'Plan ü.txt', type }]);
  // A fault applies to one request and the first upload has used it up, so it is needed again.
  await injectFault(fault);
  await expect(manager.uploadFile(createFile(), 'profile_image')).rejects.toThrow();
  // The rejected promise is the only report of the second failure; no further event may appear.
  expect(events).toHaveLength(1);
});

test.each(['task_attachment', 'card_attachment'] as const)(
  'files of the kind %s that are chosen together keep their order, whichever arrives first',
  async (kind) => {
    // Slows down one of the three uploads, so that the files can finish in another order than they
    // were chosen.
    await injectFault({ path: '/me/request_s3_presigned_post', delayMs: 500 });
    const names = ['1.txt', '2.txt', '3.txt'];
    const store = { task: new Map([['a task', {}]]), attachment: new Map() } as unknown as SyncStoreSnapshot;
    const attached: { displayName: string; creationDate: number | null }[] = [];
    manager.subscribeDone((file) => {
      // If nothing is returned for a file, `attached` stays too short and the wait below fails.
      const { attachment = [], cardAttachment = [] } = attachUploadedFile(store, file) ?? {};
      attached.push(...attachment, ...cardAttachment);
    });
    manager.uploadFiles(
      names.map((name) => createFile(name)),
      'a task',
      kind,
    );
    await vi.waitFor(() => expect(attached).toHaveLength(3), { timeout: 30_000 });
    const sorted = sortBy(attached, ['creationDate']);
    expect(sorted.map(({ displayName }) => displayName)).toEqual(names);
    // Equal dates would leave the order to chance, since sorting keeps such entries in order of
    // arrival.
    expect(new Set(attached.map(({ creationDate }) => creationDate)).size).toBe(3);
  },
);

test('an upload that waits for the service is shown at once, and can be aborted', async () => {
  await injectFault({ path: '/me/request_s3_presigned_post', delayMs: 200 });
  const ids: string[] = [];
  manager.subscribeProgress(({ fileId }) => ids.push(fileId));
  manager.uploadFiles([createFile()], 'a task', 'task_attachment');
  // Nothing is awaited since `uploadFiles`, so the id is there only if progress is reported during
  // that call.
  manager.abortUpload(ids[0] as string);
  await vi.waitFor(() => expect(events).toEqual([['abort', { fileId: ids[0], taskId: 'a task' }]]), {
    timeout: 30_000,
  });
});
