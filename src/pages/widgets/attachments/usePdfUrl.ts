import { useEffect, useState } from 'react';
import { hasPdfSignature } from '../../../base/hasPdfSignature';
import { logError } from '../../../base/logError';
import { fetchUncached } from '../../kit/utils/fetchUncached';

/**
 * Downloads a PDF and returns the URL of a copy in memory: undefined while loading, or null if the request
 * failed or the file is not a PDF. The browser can only ever show the copy as a PDF, whereas a server could
 * respond to a second request with a web page.
 */
export function usePdfUrl(url: string): string | null | undefined {
  const [loaded, setLoaded] = useState<{ url: string; copyUrl: string | null }>();
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    let copyUrl: string | null = null;
    const load = async () => {
      try {
        const response = await fetchUncached(url, { signal });
        const content = await response.arrayBuffer();
        signal.throwIfAborted();
        if (response.ok && hasPdfSignature(content)) {
          copyUrl = URL.createObjectURL(new Blob([content], { type: 'application/pdf' }));
        }
      } catch (error) {
        if (signal.aborted) return;
        logError(error, 'usePdfUrl()');
      }
      setLoaded({ url, copyUrl });
    };
    load();
    return () => {
      controller.abort();
      if (copyUrl) URL.revokeObjectURL(copyUrl);
    };
  }, [url]);
  return loaded?.url === url ? loaded.copyUrl : undefined;
}
