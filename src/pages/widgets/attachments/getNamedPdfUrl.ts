import { logError } from '../../../base/logError';

/** Resolves when the service worker in `renderer/public/pdf` serves all URLs of its folder. */
async function startWorker(): Promise<void> {
  const { active, installing, waiting } = await navigator.serviceWorker.register('/pdf/worker.js');
  const worker = installing ?? waiting;
  if (active || !worker) return;
  await new Promise<void>((resolve, reject) => {
    const settle = () => {
      if (worker.state === 'activated') resolve();
      else if (worker.state === 'redundant') reject(new Error('startWorker(): the worker was not installed'));
    };
    worker.addEventListener('statechange', settle);
    settle();
  });
}

/**
 * Returns another URL for a PDF in memory, which ends with the file's name. The browser's viewer shows and saves a
 * document under the last part of its URL, and that of a blob's URL is a random ID.
 */
export async function getNamedPdfUrl(blobUrl: string, name: string): Promise<string> {
  try {
    await startWorker();
    return `/pdf/${blobUrl.split('/').at(-1)}/${encodeURIComponent(name)}`;
  } catch (error) {
    logError(error, 'getNamedPdfUrl()');
    return blobUrl;
  }
}
