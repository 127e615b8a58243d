import { beforeEach, expect, test } from 'vitest';
import { createSingleEventEmitter, type SingleEventEmitter } from './createSingleEventEmitter';

let emitter: SingleEventEmitter<string>;
let received: string[];
const listener = (value: string) => received.push(value);

beforeEach(() => {
  emitter = createSingleEventEmitter();
  received = [];
});

test('registers a listener only once, and once() removes it after the next value', () => {
  const off = emitter.on(listener);
  emitter.on(listener);
  emitter.once(listener);
  expect(emitter.listenerCount()).toBe(1);

  emitter.emit('a');
  emitter.emit('b');
  off();

  expect(received).toEqual(['a']);
  expect(emitter.listenerCount()).toBe(0);
});

test('an emit calls listeners added during it and skips listeners removed during it', () => {
  const late = (value: string) => listener(`late ${value}`);
  const removed = () => listener('gone');
  emitter.on(() => {
    emitter.off(removed);
    emitter.once(late);
  });
  emitter.on(removed);

  emitter.emit('a');

  expect(received).toEqual(['late a']);
  expect(emitter.listenerCount()).toBe(1);
  emitter.off();
  expect(emitter.listenerCount()).toBe(0);
});

test('a value emitted from inside a listener is delivered before the outer emit finishes', () => {
  emitter.on((value) => value === 'outer' && emitter.emit('inner'));
  emitter.on(listener);
  emitter.emit('outer');
  expect(received).toEqual(['inner', 'outer']);
});

test('buffers values until the outermost transaction ends', () => {
  emitter.on(listener);
  emitter.transaction(() => {
    emitter.emit('a');
    emitter.transaction(() => emitter.emit('b'));
    expect(received).toEqual([]);
  });
  expect(received).toEqual(['a', 'b']);
});

test('a failed transaction discards all buffered values and rethrows the error', async () => {
  emitter.on(listener);
  const fail = () => {
    emitter.emit('a');
    throw new Error('broken');
  };
  expect(() => emitter.transaction(fail)).toThrow('broken');

  let finish = () => {};
  const open = emitter.transaction(
    () =>
      new Promise<void>((resolve) => {
        finish = resolve;
      }),
  );
  emitter.emit('b');
  await expect(emitter.transaction(async () => fail())).rejects.toThrow('broken');
  emitter.emit('c');
  finish();
  await open;

  expect(received).toEqual(['c']);
});
