/*
 * Evaluates the worklet sources outside an audio thread, with a fake base class whose port
 * collects the messages, and feeds them samples by hand.
 */
import { expect, test } from 'vitest';
import { arrayBufferToBase64 } from './arrayBufferToBase64';
import { AudioRecordingWorklet, VolMeterWorket } from './audioWorklets';

interface Processor {
  process(inputs: number[][][]): boolean;
}

/** Runs a processor's source at 16 kHz and collects what it posts. */
function createProcessor<Message>(source: string): [Processor, Message[]] {
  const messages: Message[] = [];
  class AudioWorkletProcessor {
    port = { postMessage: (message: Message) => messages.push(message) };
  }
  // The parameters supply the two globals that the sources read.
  const create = new Function('AudioWorkletProcessor', 'sampleRate', `return new (${source})()`);
  return [create(AudioWorkletProcessor, 16_000), messages];
}

test('the recorder posts full chunks of clamped 16-bit samples', () => {
  const [recorder, messages] = createProcessor<{ data: { int16arrayBuffer: ArrayBuffer } }>(
    AudioRecordingWorklet,
  );
  recorder.process([]);
  recorder.process([[[-1, 0, 1, 0.5, 1.5, -1.5], [9]]]);
  // With the 6 samples before, this makes 2047, one short of a chunk.
  recorder.process([[Array(2041).fill(0)]]);
  expect(messages).toHaveLength(0);
  // 2047 + 2049 = 4096 samples, exactly two chunks.
  recorder.process([[Array(2049).fill(0)]]);
  expect(messages).toHaveLength(2);
  const [first] = messages.map(({ data }) => data.int16arrayBuffer);
  // 0.5 * 32767 is 16383.5, which the typed array truncates.
  expect([...new Int16Array(first as ArrayBuffer, 0, 6)]).toEqual([-32768, 0, 32767, 16383, 32767, -32768]);
  // 4096 bytes take 1366 groups of four characters.
  expect(arrayBufferToBase64(first as ArrayBuffer)).toHaveLength(5464);
});

test('the loudness rises at once, falls by 30% per block and is reported 40 times a second', () => {
  const [meter, messages] = createProcessor<{ volume: number }>(VolMeterWorket);
  meter.process([[Array(128).fill(0.5)]]);
  expect(messages).toEqual([{ volume: 0.5 }]);
  // 125 blocks of 128 samples last one second.
  for (let block = 1; block < 125; block++) meter.process([[Array(128).fill(0)]]);
  expect(messages).toHaveLength(40);
  // After the first report 297 frames are left, which run out in the third silent block.
  expect(messages[1]?.volume).toBeCloseTo(0.5 * 0.7 ** 3);
});
