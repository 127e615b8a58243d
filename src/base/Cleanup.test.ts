import { expect, test } from 'vitest';
import { Cleanup } from './Cleanup';

test('runs callbacks once in reverse order and continues after one throws', () => {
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

test('a callback added after run() is called immediately', () => {
  const cleanup = new Cleanup();
  cleanup.run();
  let isOpen = true;
  cleanup.add(() => {
    isOpen = false;
  });
  expect(isOpen).toBe(false);
});
