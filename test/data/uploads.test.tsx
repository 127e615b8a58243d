import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { createAuthHeaders } from '../../src/model/http/createAuthHeaders';
import { FileAttachmentUploadErrorType } from '../../src/pages/data/uploads/FileAttachmentUploadErrorRecord';
import type { UploadKind } from '../../src/pages/data/uploads/getFileUploadRequest';
import { S3UploadManager } from '../../src/pages/data/uploads/S3UploadManager';
import type { RunningService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { startServiceForPage } from './startServiceForPage';

let service: RunningService;
let device: TestDevice;
let manager: S3UploadManager;
let events: [string, Readonly<Record<string, unknown>>][];

beforeAll(async () => {
  service = await startServiceForPage();
});
afterAll(() => service.close());

beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  device = await TestDevice.signIn(service.origin);
  manager = new S3UploadManager({ auth: { createHeaders: () => createAuthHeaders(device.token) } });
  events = [];
  manager.subscribeDone((event) => events.push(['done', { ...event }]));
  manager.subscribeError((event) => events.push(['error', { ...event }]));
  manager.subscribeAbort((event) => events.push(['abort', { ...event }]));
});

const createFile = (name = 'Plan ü.txt', type = 'text/plain') => new File(['Buy milk'], name, { type });

async function upload(kind: UploadKind = 'task_attachment', file = createFile()) {
  manager.uploadFiles([file], 'a task', kind);
  await vi.waitFor(() => expect(events).toHaveLength(1), { timeout: 30_000 });
  return events[0];
}

function spoil(fault: object) {
  return fetch(`${service.origin}/__test/faults`, {
    method: 'POST',
    body: JSON.stringify({ times: 1, ...fault }),
  });
}

test.each([
  ['task_attachment', /^[\w-]{24}$/],
  ['card_attachment', /^[0-9a-f]{8}-/],
] as const)('a %s ends where others can read it', async (kind, id) => {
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
  expect(await (await fetch(file?.url as string)).text()).toBe('Buy milk');
});

test.each([
  ['the storage refuses', { path: '/files/', status: 507 }, FileAttachmentUploadErrorType.FAILED_TO_UPLOAD],
  [
    'the service refuses',
    { path: '/me/request_s3_presigned_post', status: 500 },
    FileAttachmentUploadErrorType.FAILED_TO_GET_UPLOAD_REQUEST,
  ],
  [
    'the type is not allowed',
    {
      path: '/me/request_s3_presigned_post',
      status: 400,
      body: { error_code: 10077 },
      contentType: 'application/json',
    },
    FileAttachmentUploadErrorType.UPLOAD_TYPE_NOT_ALLOWED,
  ],
])('when %s the upload ends as a failure', async (_case, fault, type) => {
  await spoil(fault);
  expect(await upload()).toMatchObject(['error', { taskId: 'a task', originalFileName: 'Plan ü.txt', type }]);
  await spoil(fault);
  await expect(manager.uploadFile(createFile(), 'profile_image')).rejects.toThrow();
  expect(events).toHaveLength(1);
});

test('an upload can be ended at any moment', async () => {
  await spoil({ path: '/me/request_s3_presigned_post', delayMs: 200 });
  const ids: string[] = [];
  manager.uploadFiles([createFile()], 'a task', 'task_attachment');
  // @ts-expect-error: nobody hears of the id before the first progress.
  ids.push(...manager._uploads.keys());
  manager.abortUpload(ids[0] as string);
  await vi.waitFor(() => expect(events).toEqual([['abort', { fileId: ids[0], taskId: 'a task' }]]), {
    timeout: 30_000,
  });
});
