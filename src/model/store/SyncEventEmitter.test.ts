import { expect, test } from 'vitest';
import { SyncEventEmitter } from './SyncEventEmitter';

interface Events {
  first: { type: 'first' };
  second: { type: 'second' };
}

function createEmitter() {
  const emitter = new SyncEventEmitter<Events>();
  const heard: string[] = [];
  const listener = (event: { type: string }) => heard.push(event.type);
  return { emitter, heard, listener };
}

test('later events reach whoever listens when their turn comes', async () => {
  const { emitter, heard, listener } = createEmitter();
  emitter.on('first', () => heard.push('removed'));
  emitter.emitAsap('first', { type: 'first' });
  emitter.off();
  emitter.on('first', listener);
  emitter.on('first', listener);
  expect([heard.length, emitter.countListeners('first')]).toEqual([0, 1]);

  await Promise.resolve();
  expect(heard).toEqual(['first']);
});

test('a flush emits the newest first, and nothing twice', async () => {
  const { emitter, heard, listener } = createEmitter();
  emitter.on('first', listener);
  emitter.on('second', listener);
  emitter.emitAsap('first', { type: 'first' });
  emitter.emitAsap('second', { type: 'second' });

  emitter.flushAsap();
  await Promise.resolve();

  expect(heard).toEqual(['second', 'first']);
});
