/** The loudness above which a chunk counts as speech, between 0 and 1. */
const SPEECH_VOLUME = 0.02;
/** A chunk has 2048 samples, so there are about 8 per second. */
const QUIET_CHUNKS = 8;
/** Shorter sounds are clicks and knocks. */
const MIN_SPEECH_CHUNKS = 2;
/** Speech starts softly, so these are kept from before it is loud enough. */
const CHUNKS_BEFORE_SPEECH = 3;
/** Just under 30 seconds, which is the longest utterance that the service accepts. */
const MAX_CHUNKS = 234;

/** Divides recorded audio into utterances, which end with a second of quiet. */
export class UtteranceDetector<Chunk> {
  private _chunks: Chunk[] = [];
  private _loudest = 0;
  private _speechCount = 0;
  private _quietCount = 0;

  get isSpeaking(): boolean {
    return this._speechCount >= MIN_SPEECH_CHUNKS;
  }

  /** Call this for each loudness measured since the last chunk. */
  addVolume(volume: number): void {
    this._loudest = Math.max(this._loudest, volume);
  }

  /** Returns the utterance that the chunk completes, or else null. */
  addChunk(chunk: Chunk): readonly Chunk[] | null {
    const isLoud = this._loudest > SPEECH_VOLUME;
    this._loudest = 0;
    this._chunks.push(chunk);
    if (isLoud) this._speechCount++;
    this._quietCount = isLoud ? 0 : this._quietCount + 1;
    if (this._speechCount === 0) {
      this._chunks = this._chunks.slice(-CHUNKS_BEFORE_SPEECH);
      return null;
    }
    if (this._quietCount < QUIET_CHUNKS && this._chunks.length < MAX_CHUNKS) return null;
    const utterance = this.isSpeaking ? this._chunks : null;
    this._chunks = [];
    this._speechCount = 0;
    return utterance;
  }
}
