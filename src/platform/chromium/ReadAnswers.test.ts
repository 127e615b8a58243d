/*
 * Replays answers and fetches in different orders, where a leftover half for the old document must
 * not disturb the new one.
 */
import { expect, test } from 'vitest';
import { ReadAnswers } from './ReadAnswers';

test.each([
  'answer:new fetch:new',
  'fetch:new answer:new',
  'fetch:new answer:old answer:new',
  'answer:new fetch:old fetch:new',
])('the new document gets its answer after %s', (steps) => {
  const reads = new ReadAnswers();
  const received: string[] = [];
  for (const [step, id = ''] of steps.split(' ').map((text) => text.split(':'))) {
    if (step === 'answer') reads.answer(id, `for ${id}`);
    else reads.fetch(id, (text) => received.push(`${id}: ${text}`));
  }
  // An unmatched "old" half stays stored under its own id, so one text arrives.
  expect(received).toEqual(['new: for new']);
});
