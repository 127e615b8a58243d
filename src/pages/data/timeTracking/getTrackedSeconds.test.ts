import { expect, test } from 'vitest';
import { getTrackedSeconds } from './getTrackedSeconds';

const track = (startTime: number, stopTime: number | null) => ({
  id: `${startTime}`,
  publicUserId: 'ada',
  cardId: 'glaze',
  startTime,
  stopTime,
});

test('the total is the sum of the listed durations, which are in whole seconds', () => {
  const entries = [track(0, 6_600), track(10_000, 45_700), track(50_000, null)];
  expect(getTrackedSeconds(entries)).toBe(6 + 35);
  expect(getTrackedSeconds(entries, 52_900)).toBe(6 + 35 + 2);
});
