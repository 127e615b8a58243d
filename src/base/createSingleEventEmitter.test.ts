import { beforeEach, expect, test } from 'vitest';
import { createSingleEventEmitter, type SingleEventEmitter } from './createSingleEventEmitter';

let emitter: SingleEventEmitter<string>;
let received: string[];
const listener = (value: string) => received.push(value);

beforeEach(() => {
  emitter = createSingleEventEmitter();
  received = [];
});

test('a listener counts once, and "once" ends it after the next value', () => {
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

test('listeners that come or go during a value', () => {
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

test('a value from within a listener comes before the rest of the outer one', () => {
  emitter.on((value) => value === 'outer' && emitter.emit('inner'));
  emitter.on(listener);
  emitter.emit('outer');
  expect(received).toEqual(['inner', 'outer']);
});

test('a transaction holds values back until the outermost one ends', () => {
  emitter.on(listener);
  emitter.transaction(() => {
    emitter.emit('a');
    emitter.transaction(() => emitter.emit('b'));
    expect(received).toEqual([]);
  });
  expect(received).toEqual(['a', 'b']);
});

test('a failed transaction drops everything held so far, and passes the error on', async () => {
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
