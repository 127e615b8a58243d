import { expect, test } from 'vitest';
import { UtteranceDetector } from './UtteranceDetector';

/** Each character is one chunk: capital letters are loud. Returns the utterances. */
function detect(chunks: string): string[] {
  const detector = new UtteranceDetector<string>();
  return [...chunks].flatMap((chunk) => {
    detector.addVolume(chunk === chunk.toUpperCase() ? 0.3 : 0.001);
    return detector.addChunk(chunk)?.join('') ?? [];
  });
}

test.each([
  ['quiet', 'a'.repeat(500), []],
  ['a knock', `aaaaaK${'a'.repeat(20)}`, []],
  ['a word with its soft beginning', `abcdHEllO${'q'.repeat(20)}`, ['bcdHEllOqqqqqqqq']],
  ['a short pause', `ABqqqqqqqCD${'q'.repeat(8)}`, ['ABqqqqqqqCDqqqqqqqq']],
  ['two utterances', `AB${'q'.repeat(8)}CD${'q'.repeat(8)}`, ['ABqqqqqqqq', 'CDqqqqqqqq']],
])('%s', (_name, chunks, utterances) => {
  expect(detect(chunks)).toEqual(utterances);
});

test('a speech without a pause is divided before it gets too long for the service', () => {
  const [first = '', ...more] = detect('A'.repeat(500));
  expect(first.length * 2048).toBeLessThanOrEqual(30 * 16_000);
  expect(more).toHaveLength(1);
});
