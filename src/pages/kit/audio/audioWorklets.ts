// Processors run on the browser's audio thread, which loads them as modules of their own. They are kept as texts,
// because the build would rename what they refer to.

/**
 * Posts the first channel in chunks of 2048 signed 16-bit samples, as
 * `{ event: 'chunk', data: { int16arrayBuffer } }`.
 */
export const AudioRecordingWorklet = `class AudioProcessingWorklet extends AudioWorkletProcessor {
  buffer = new Int16Array(2048);
  index = 0;

  process([input]) {
    for (const sample of input?.[0] ?? []) {
      const value = sample * (sample < 0 ? 32768 : 32767);
      // A sample that is slightly too loud must not wrap around to the opposite extreme.
      this.buffer[this.index++] = Math.max(-32768, Math.min(32767, value));
      if (this.index === this.buffer.length) {
        this.port.postMessage({ event: 'chunk', data: { int16arrayBuffer: this.buffer.slice().buffer } });
        this.index = 0;
      }
    }
    return true;
  }
}`;

/**
 * Posts the loudness as `{ volume }`, normally between 0 and 1. Accepts `{ updateIntervalInMS }`, which is 25 at
 * first.
 */
export const VolMeterWorket = `class VolMeter extends AudioWorkletProcessor {
  volume = 0;
  interval = 25;
  framesLeft = 25;

  constructor() {
    super();
    this.port.onmessage = ({ data }) => {
      if (data.updateIntervalInMS) this.interval = data.updateIntervalInMS;
    };
  }

  process([input]) {
    const samples = input?.[0];
    if (samples) {
      let sum = 0;
      for (const sample of samples) sum += sample * sample;
      this.volume = Math.max(Math.sqrt(sum / samples.length), this.volume * 0.7);
      this.framesLeft -= samples.length;
      if (this.framesLeft < 0) {
        this.framesLeft += (this.interval / 1000) * sampleRate;
        this.port.postMessage({ volume: this.volume });
      }
    }
    return true;
  }
}`;

const addresses = new Map<string, string>();

/**
 * Returns the address of a module that registers the processor class in `source`. Each name has one address for
 * the lifetime of the page.
 */
export function createWorketFromSrc(name: string, source: string): string {
  const existing = addresses.get(name);
  if (existing) return existing;
  const module = new Blob([`registerProcessor(${JSON.stringify(name)}, ${source})`], {
    type: 'application/javascript',
  });
  const address = URL.createObjectURL(module);
  addresses.set(name, address);
  return address;
}
