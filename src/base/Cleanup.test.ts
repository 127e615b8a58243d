import { expect, test } from 'vitest';
import { Cleanup } from './Cleanup';

test('releases last-in first-out, once, and goes on after a failure', () => {
  const cleanup = new Cleanup();
  const released: string[] = [];
  cleanup.add(() => released.push('first'));
  cleanup.add(() => {
    throw new Error('broken');
  });
  cleanup.add(() => released.push('last'));

  expect(() => cleanup.run()).toThrow(AggregateError);
  cleanup.run();

  expect(released).toEqual(['last', 'first']);
  expect(cleanup.signal.aborted).toBe(true);
});

test('what is added after the end is released at once', () => {
  const cleanup = new Cleanup();
  cleanup.run();
  let isOpen = true;
  cleanup.add(() => {
    isOpen = false;
  });
  expect(isOpen).toBe(false);
});
