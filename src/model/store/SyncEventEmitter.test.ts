import { expect, test } from 'vitest';
import { SyncEventEmitter } from './SyncEventEmitter';

interface Events {
  first: { type: 'first' };
  second: { type: 'second' };
}

function createEmitter() {
  const emitter = new SyncEventEmitter<Events>();
  const received: string[] = [];
  const listener = (event: { type: string }) => received.push(event.type);
  return { emitter, received, listener };
}

test('later events reach whoever listens when their turn comes', async () => {
  const { emitter, received, listener } = createEmitter();
  emitter.on('first', () => received.push('removed'));
  emitter.emitAsap('first', { type: 'first' });
  emitter.off();
  emitter.on('first', listener);
  emitter.on('first', listener);
  expect([received.length, emitter.countListeners('first')]).toEqual([0, 1]);

  await Promise.resolve();
  expect(received).toEqual(['first']);
});

test('a flush emits the newest first, and nothing twice', async () => {
  const { emitter, received, listener } = createEmitter();
  emitter.on('first', listener);
  emitter.on('second', listener);
  emitter.emitAsap('first', { type: 'first' });
  emitter.emitAsap('second', { type: 'second' });

  emitter.flushAsap();
  await Promise.resolve();

  expect(received).toEqual(['second', 'first']);
});
