import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { createHttpError } from '../rest/createHttpError';

export type UploadKind = 'card_attachment' | 'task_attachment' | 'profile_image';

/** A presigned POST: the URL to upload to and the form fields to send with the file. */
export interface FileUploadRequest {
  readonly url: string;
  readonly fields: Readonly<Record<string, string>> & { readonly key: string };
}

/** Requests a presigned POST for the file from the service. */
export async function getFileUploadRequest(
  auth: Pick<DesktopAuthPrerender, 'createHeaders'>,
  file: File,
  kind: UploadKind,
  signal?: AbortSignal,
): Promise<FileUploadRequest> {
  const query = new URLSearchParams({
    S3ObjectType: file.type,
    S3ObjectName: file.name,
    UploadType: kind === 'card_attachment' ? 'card_attachment' : 'attachment',
  });
  const response = await fetchUncached(`${serviceUrls.SETTINGS_S3_PRESIGNED_POST_URL}?${query}`, {
    headers: auth.createHeaders({ hasToken: true }),
    signal: signal ?? null,
  }).catch((error) => {
    // Unless it was aborted, `fetch` rejects only if the server can't be reached.
    throw signal?.aborted ? error : new NetworkOfflineError();
  });
  if (!response.ok) throw await createHttpError(response, 'getFileUploadRequest');
  return response.json();
}

export function getUploadedFileUrl({ url, fields }: FileUploadRequest): string {
  return url + fields.key;
}
