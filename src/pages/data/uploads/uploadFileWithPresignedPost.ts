import type { FileUploadRequest } from './getFileUploadRequest';

interface UploadOptions {
  uploadRequest: FileUploadRequest;
  file: File;
  signal: AbortSignal;
  /** `progress` goes from 0 to 100. */
  onProgress?(progress: number): void;
}

/**
 * Uploads the file to the storage. Rejects with the signal's reason if aborted, and with an error for any
 * status other than 2xx.
 */
export function uploadFileWithPresignedPost({
  uploadRequest: { url, fields },
  file,
  signal,
  onProgress,
}: UploadOptions): Promise<void> {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  form.append('file', file);

  return new Promise((resolve, reject) => {
    signal.throwIfAborted();
    // Use XMLHttpRequest because `fetch` doesn't report upload progress.
    const request = new XMLHttpRequest();
    request.upload.addEventListener('loadstart', () => onProgress?.(0));
    request.upload.addEventListener('progress', ({ loaded, total }) =>
      onProgress?.(total > 0 ? (loaded / total) * 100 : 0),
    );
    const abort = () => request.abort();
    signal.addEventListener('abort', abort);
    request.addEventListener('loadend', () => {
      signal.removeEventListener('abort', abort);
      if (signal.aborted) reject(signal.reason);
      else if (request.status >= 200 && request.status < 300) resolve();
      else
        reject(
          new Error(`uploadFileWithPresignedPost(): the storage responded with status ${request.status}`),
        );
    });
    request.open('POST', url);
    const name = encodeURIComponent(file.name);
    request.setRequestHeader('Content-Disposition', `attachment; filename=${name}`);
    request.send(form);
  });
}
