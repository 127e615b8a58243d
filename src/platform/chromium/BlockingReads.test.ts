/*
 * Checks that a response and its fetch meet in either order, and that steps with another ID don't
 * interfere.
 */
import { expect, test } from 'vitest';
import { EncodedData } from '../../base/EncodedData';
import { BlockingReads } from './BlockingReads';

test.each([
  'respond:new fetch:new',
  'fetch:new respond:new',
  'fetch:new respond:old respond:new',
  'respond:new fetch:old fetch:new',
])('the new document receives its response after %s', (steps) => {
  const reads = new BlockingReads();
  const received: string[] = [];
  // "fetch:new" becomes the step "fetch" with the ID "new".
  for (const [step, id = ''] of steps.split(' ').map((text) => text.split(':'))) {
    if (step === 'respond') reads.respond(id, EncodedData.of(`for ${id}`));
    else reads.fetch(id, (response) => received.push(`${id}: ${response.toText().trim()}`));
  }
  // Comparing the whole array also proves that the old document received nothing.
  expect(received).toEqual(['new: "for new"']);
});
