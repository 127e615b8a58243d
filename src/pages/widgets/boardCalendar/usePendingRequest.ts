import { useEffect, useState } from 'react';

const INPUTS = ['keydown', 'pointerdown'] as const;

/**
 * Holds a request to focus or show a card that may not be rendered yet. It ends with the user's next input: if a
 * filter hides the card, it may appear much later, when the user is doing something else.
 */
export function usePendingRequest<Request extends object>() {
  const [request, setRequest] = useState<Request | null>(null);
  useEffect(() => {
    if (!request) return;
    const controller = new AbortController();
    // In the capturing phase, so that the input that makes the request doesn't end it too.
    const options = { capture: true, signal: controller.signal };
    for (const type of INPUTS) window.addEventListener(type, () => setRequest(null), options);
    return () => controller.abort();
  }, [request]);
  return [request, setRequest] as const;
}
