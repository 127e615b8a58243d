import { Cleanup } from '../../../../base/Cleanup';
import { arrayBufferToBase64 } from '../../../kit/audio/arrayBufferToBase64';
import { audioContext } from '../../../kit/audio/audioContext';
import { AudioRecordingWorklet, createWorketFromSrc, VolMeterWorket } from '../../../kit/audio/audioWorklets';
import { UtteranceDetector } from './UtteranceDetector';

const SAMPLE_RATE = 16_000;
const RECORDER = 'audio-recorder-worklet';
const METER = 'vu-meter';

interface VoiceRecorderHandlers {
  /** Called about 40 times a second with a value that is normally between 0 and 1. */
  onVolume: (volume: number) => void;
  onSpeakingChange: (isSpeaking: boolean) => void;
  /** Receives the utterance's audio in Base64 chunks. */
  onUtterance: (chunks: readonly string[]) => void;
  /** Called when the microphone is unplugged or its permission withdrawn. */
  onLost: () => void;
}

/** Records the microphone from `start` to `destroy`. */
export class VoiceRecorder {
  private readonly _cleanup = new Cleanup();
  private readonly _detector = new UtteranceDetector<ArrayBuffer>();
  private _tracks: MediaStreamTrack[] = [];

  constructor(private readonly _handlers: VoiceRecorderHandlers) {}

  /** Rejects if there is no microphone or no permission, or if `destroy` is called meanwhile. */
  async start(): Promise<void> {
    try {
      await this._start();
    } catch (error) {
      this.destroy();
      throw error;
    }
  }

  setMuted(isMuted: boolean): void {
    for (const track of this._tracks) track.enabled = !isMuted;
  }

  /** Frees the microphone. */
  destroy(): void {
    this._cleanup.run();
  }

  private async _start(): Promise<void> {
    const { signal } = this._cleanup;
    const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } });
    this._tracks = stream.getTracks();
    // If `destroy` was called during the permission prompt, this stops the tracks immediately.
    this._cleanup.add(() => {
      for (const track of this._tracks) track.stop();
    });
    signal.throwIfAborted();
    for (const track of this._tracks) {
      track.addEventListener('ended', () => this._handlers.onLost(), { signal });
    }

    const context = await audioContext({ sampleRate: SAMPLE_RATE });
    this._cleanup.add(() => void context.close());
    signal.throwIfAborted();
    await context.audioWorklet.addModule(createWorketFromSrc(RECORDER, AudioRecordingWorklet));
    await context.audioWorklet.addModule(createWorketFromSrc(METER, VolMeterWorket));
    signal.throwIfAborted();

    const source = context.createMediaStreamSource(stream);
    const meter = new AudioWorkletNode(context, METER);
    meter.port.onmessage = ({ data }) => this._handleVolume(data.volume);
    source.connect(meter);
    const recorder = new AudioWorkletNode(context, RECORDER);
    recorder.port.onmessage = ({ data }) => this._handleChunk(data.data.int16arrayBuffer);
    source.connect(recorder);
  }

  private _handleVolume(volume: number): void {
    // Messages may still arrive from the audio thread after the end.
    if (this._cleanup.signal.aborted) return;
    this._detector.addVolume(volume);
    this._handlers.onVolume(volume);
  }

  private _handleChunk(chunk: ArrayBuffer): void {
    if (this._cleanup.signal.aborted) return;
    const wasSpeaking = this._detector.isSpeaking;
    const utterance = this._detector.addChunk(chunk);
    const { isSpeaking } = this._detector;
    if (isSpeaking !== wasSpeaking) this._handlers.onSpeakingChange(isSpeaking);
    if (utterance) this._handlers.onUtterance(utterance.map(arrayBufferToBase64));
  }
}
