import { beforeEach, expect, test } from 'vitest';
import { createSingleEventEmitter, type SingleEventEmitter } from './createSingleEventEmitter';

let emitter: SingleEventEmitter<string>;
let heard: string[];
const hear = (value: string) => heard.push(value);

beforeEach(() => {
  emitter = createSingleEventEmitter();
  heard = [];
});

test('a listener counts once, and "once" ends it after the next value', () => {
  const off = emitter.on(hear);
  emitter.on(hear);
  emitter.once(hear);
  expect(emitter.listenerCount()).toBe(1);

  emitter.emit('a');
  emitter.emit('b');
  off();

  expect(heard).toEqual(['a']);
  expect(emitter.listenerCount()).toBe(0);
});

test('listeners that come or go during a value', () => {
  const late = (value: string) => hear(`late ${value}`);
  const gone = () => hear('gone');
  emitter.on(() => {
    emitter.off(gone);
    emitter.once(late);
  });
  emitter.on(gone);

  emitter.emit('a');

  expect(heard).toEqual(['late a']);
  expect(emitter.listenerCount()).toBe(1);
  emitter.off();
  expect(emitter.listenerCount()).toBe(0);
});

test('a value from within a listener comes before the rest of the outer one', () => {
  emitter.on((value) => value === 'outer' && emitter.emit('inner'));
  emitter.on(hear);
  emitter.emit('outer');
  expect(heard).toEqual(['inner', 'outer']);
});

test('a transaction holds values back until the outermost one ends', () => {
  emitter.on(hear);
  emitter.transaction(() => {
    emitter.emit('a');
    emitter.transaction(() => emitter.emit('b'));
    expect(heard).toEqual([]);
  });
  expect(heard).toEqual(['a', 'b']);
});

test('a failed transaction drops everything held so far, and passes the error on', async () => {
  emitter.on(hear);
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

  expect(heard).toEqual(['c']);
});
