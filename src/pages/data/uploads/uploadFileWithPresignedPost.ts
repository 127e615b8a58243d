import type { FileUploadRequest } from './getFileUploadRequest';

interface UploadOptions {
  uploadRequest: FileUploadRequest;
  file: File;
  signal: AbortSignal;
  /** Per cent sent. */
  onProgress?(progress: number): void;
}

/** Sends the file to the storage. Rejects with the signal's reason when aborted, and unless the storage accepts. */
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
    // `fetch` doesn't tell how much it has sent.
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
      else reject(new Error(`uploadFileWithPresignedPost(): the storage answered ${request.status}`));
    });
    request.open('POST', url);
    const name = encodeURIComponent(file.name);
    request.setRequestHeader('Content-Disposition', `attachment; filename=${name}`);
    request.send(form);
  });
}
