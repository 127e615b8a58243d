import { useEffect, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import type { MessageId } from '../../../../i18n/MessageId';
import { captureException } from '../../../../model/utils/captureException';
import { fetchSyncHttpAiVoice, type VoiceTaskData } from '../../../data/ai/aiRequests';
import { messageFromError } from '../../../data/ai/messageFromError';
import { useAiRequest } from '../../../data/ai/useAiRequest';
import { useUserSessionStorageBooleanKey } from '../../../data/settings/useUserSessionStorageBooleanKey';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { usePersonalAiConsent } from '../../../widgets/ai/useAiConsent';
import { VoiceRecorder } from './VoiceRecorder';

/** Listening stops if no task has been recognized for this long, in milliseconds. */
export const IDLE_TIMEOUT_MS = 180_000;

export interface DraftTask extends VoiceTaskData {
  readonly id: string;
  /** The place among the tasks that were recognized together. */
  readonly enterIndex: number;
}

type Phase =
  | 'off'
  | 'introduction'
  /** The user or the system doesn't let the application use the microphone. */
  | 'denied'
  /** There is no microphone, or another program blocks it. */
  | 'unavailable'
  | 'starting'
  | 'listening'
  /** Asking whether the user is still there. */
  | 'away';

/** Records what the user says and turns it into draft tasks. The microphone is on only while listening. */
export function useVoiceMode(onVolume: (volume: number) => void) {
  const [isIntroduced, setIsIntroduced] = useUserSessionStorageBooleanKey('voice-mode-introduced', false);
  const askForConsent = usePersonalAiConsent();
  const request = useAiRequest(fetchSyncHttpAiVoice);
  const recorder = useRef<VoiceRecorder>(null);
  const requests = useRef<AbortController>(null);
  const [phase, setPhase] = useState<Phase>('off');
  const [isMuted, setIsMuted] = useState(false);
  const [isSpeaking, setIsSpeaking] = useState(false);
  const [pendingCount, setPendingCount] = useState(0);
  const [drafts, setDrafts] = useState<readonly DraftTask[]>([]);
  /** The utterances that could not be sent, and why. */
  const [failed, setFailed] = useState<{
    readonly error: MessageId;
    readonly utterances: readonly (readonly string[])[];
  } | null>(null);

  const stopRecording = () => {
    recorder.current?.destroy();
    recorder.current = null;
    setIsSpeaking(false);
    setIsMuted(false);
  };
  useUnmount(() => {
    recorder.current?.destroy();
    requests.current?.abort();
  });

  const send = useStableCallback(async (chunks: readonly string[]) => {
    requests.current ??= new AbortController();
    const { signal } = requests.current;
    setPendingCount((count) => count + 1);
    try {
      const timezone = Intl.DateTimeFormat().resolvedOptions().timeZone;
      const { tasks } = await request({ mimeType: 'audio/pcm;rate=16000', chunks, timezone }, signal);
      if (signal.aborted) return;
      const added = tasks.map((task, enterIndex) => ({ ...task, id: createGlobalModelId(), enterIndex }));
      setDrafts((current) => [...current, ...added]);
    } catch (error) {
      if (signal.aborted) return;
      captureException(error);
      setFailed((current) => ({
        error: messageFromError(error),
        utterances: [...(current?.utterances ?? []), chunks],
      }));
    }
    setPendingCount((count) => count - 1);
  });

  const listen = useStableCallback(async () => {
    // A double click must not open the microphone twice.
    if (recorder.current) return;
    const started = new VoiceRecorder({
      onVolume,
      onSpeakingChange: setIsSpeaking,
      onUtterance: (chunks) => void send(chunks),
      onLost: () => {
        stopRecording();
        // If the permission was withdrawn, the next attempt says so.
        setPhase('unavailable');
      },
    });
    recorder.current = started;
    setPhase('starting');
    try {
      await started.start();
      setPhase('listening');
    } catch (error) {
      if (recorder.current !== started) return;
      captureException(error);
      recorder.current = null;
      const isDenied = error instanceof DOMException && error.name === 'NotAllowedError';
      setPhase(isDenied ? 'denied' : 'unavailable');
    }
  });

  /** Called by the button of the introduction. */
  const enable = async () => {
    if (!(await askForConsent())) return;
    setIsIntroduced(true);
    await listen();
  };
  const end = () => {
    stopRecording();
    requests.current?.abort();
    requests.current = null;
    setPhase('off');
    setDrafts([]);
    setFailed(null);
    setPendingCount(0);
  };

  const isListening = phase === 'listening';
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new draft starts the time again
  useEffect(() => {
    if (!isListening) return;
    const timeout = setTimeout(() => {
      stopRecording();
      setPhase('away');
    }, IDLE_TIMEOUT_MS);
    return () => clearTimeout(timeout);
  }, [isListening, drafts.length]);

  return {
    phase,
    isMuted,
    isSpeaking,
    isThinking: pendingCount > 0,
    drafts,
    error: failed?.error ?? null,
    open: () => (isIntroduced ? void enable() : setPhase('introduction')),
    enable,
    listen,
    end,
    toggleMute: () => {
      recorder.current?.setMuted(!isMuted);
      setIsMuted(!isMuted);
    },
    remove: (id: string) => setDrafts((current) => current.filter((draft) => draft.id !== id)),
    retry: () => {
      setFailed(null);
      for (const chunks of failed?.utterances ?? []) void send(chunks);
    },
  };
}
