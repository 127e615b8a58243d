import { useEffect, useState } from 'react';
import { logError } from '../../../base/logError';
import { fetchFile } from './fetchFile';

/** Returns the file's text, undefined while loading, or null if the request failed. */
export function useFileText(url: string): string | null | undefined {
  const [loaded, setLoaded] = useState<{ url: string; text: string | null }>();
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    const load = async () => {
      try {
        const response = await fetchFile(url, { signal });
        setLoaded({ url, text: response.ok ? await response.text() : null });
      } catch (error) {
        if (signal.aborted) return;
        logError(error, 'useFileText()');
        setLoaded({ url, text: null });
      }
    };
    load();
    return () => controller.abort();
  }, [url]);
  return loaded?.url === url ? loaded.text : undefined;
}
