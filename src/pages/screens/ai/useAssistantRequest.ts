import { useRef, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { captureException } from '../../../model/utils/captureException';
import { messageFromError } from '../../data/ai/messageFromError';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useUnmount } from '../../kit/hooks/useUnmount';

/** Runs one request at a time. Unmounting and `abort` end it without calling `onSuccess`. */
export function useAssistantRequest() {
  const current = useRef<AbortController>(null);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState<MessageId | null>(null);

  const abort = useStableCallback(() => {
    current.current?.abort();
    current.current = null;
    setIsBusy(false);
    setError(null);
  });
  useUnmount(() => current.current?.abort());

  /** `onSuccess` returns false if the response holds no result. */
  async function run<Result>(
    request: (signal: AbortSignal) => Promise<Result>,
    onSuccess: (result: Result) => boolean,
  ): Promise<void> {
    if (current.current) return;
    const controller = new AbortController();
    current.current = controller;
    setIsBusy(true);
    setError(null);
    let failure: MessageId | null = null;
    try {
      const result = await request(controller.signal);
      if (controller.signal.aborted) return;
      if (!onSuccess(result)) failure = messageFromError(null);
    } catch (error) {
      if (controller.signal.aborted) return;
      captureException(error);
      failure = messageFromError(error);
    }
    current.current = null;
    setIsBusy(false);
    setError(failure);
  }
  return { isBusy, error, run, abort };
}
