import { useEffect, useState } from 'react';
import { hasPdfSignature } from '../../../base/hasPdfSignature';
import { logError } from '../../../base/logError';
import { fetchFile } from './fetchFile';
import { getNamedPdfUrl } from './getNamedPdfUrl';

/**
 * Downloads a PDF and returns the URL of a copy in memory: undefined while loading, or null if the request
 * failed or the file is not a PDF. The browser can only ever show the copy as a PDF, whereas a server could
 * respond to a second request with a web page. The viewer's toolbar shows `name`.
 */
export function usePdfUrl(url: string, name?: string): string | null | undefined {
  const [loaded, setLoaded] = useState<{ url: string; copyUrl: string | null }>();
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    let blobUrl: string | null = null;
    const load = async () => {
      try {
        const response = await fetchFile(url, { signal });
        const content = await response.arrayBuffer();
        signal.throwIfAborted();
        if (response.ok && hasPdfSignature(content)) {
          blobUrl = URL.createObjectURL(new Blob([content], { type: 'application/pdf' }));
        }
      } catch (error) {
        if (signal.aborted) return;
        logError(error, 'usePdfUrl()');
      }
      const copyUrl = blobUrl && name ? await getNamedPdfUrl(blobUrl, name) : blobUrl;
      if (!signal.aborted) setLoaded({ url, copyUrl });
    };
    load();
    return () => {
      controller.abort();
      if (blobUrl) URL.revokeObjectURL(blobUrl);
    };
  }, [url, name]);
  return loaded?.url === url ? loaded.copyUrl : undefined;
}
