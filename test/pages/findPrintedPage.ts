import { waitFor } from '@testing-library/react';
import { onTestFinished } from 'vitest';

/** Waits until the page has printed something, and returns the printed document. */
export async function findPrintedPage(): Promise<Document> {
  const frame = await waitFor(() => {
    const found = document.querySelector<HTMLIFrameElement>('#printFrame');
    if (!found?.contentDocument?.title) throw new Error('Nothing has been printed');
    return found;
  });
  // The browser of the tests shows no print dialog, whose end would remove the frame.
  onTestFinished(() => frame.remove());
  return frame.contentDocument as Document;
}
