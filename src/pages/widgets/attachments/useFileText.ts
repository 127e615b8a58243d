import { useEffect, useState } from 'react';
import { logError } from '../../../base/logError';
import { fetchFile } from './fetchFile';

/** Decodes UTF-8, or else Windows-1252, in which spreadsheets on Windows save CSV files. */
function decodeText(bytes: ArrayBuffer): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

/** Returns the file's text, undefined while loading, or null if the request failed. */
export function useFileText(url: string): string | null | undefined {
  const [loaded, setLoaded] = useState<{ url: string; text: string | null }>();
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    const load = async () => {
      try {
        const response = await fetchFile(url, { signal });
        setLoaded({ url, text: response.ok ? decodeText(await response.arrayBuffer()) : null });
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
