/*
 * Checks when deferred events reach their listeners: in a microtask, or earlier and in reverse
 * order if they are flushed.
 */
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

test('emitAsap calls the listeners that are registered when the microtask runs', async () => {
  const { emitter, received, listener } = createEmitter();
  emitter.on('first', () => received.push('removed'));
  emitter.emitAsap('first', { type: 'first' });
  // The event is already queued, but its listeners are looked up only on delivery, so the removed
  // one is never called.
  emitter.off();
  emitter.on('first', listener);
  emitter.on('first', listener);
  // Registering the same function twice counts once, and nothing has been delivered yet.
  expect([received.length, emitter.countListeners('first')]).toEqual([0, 1]);

  await Promise.resolve();
  expect(received).toEqual(['first']);
});

test('flushAsap emits pending events once, newest first', async () => {
  const { emitter, received, listener } = createEmitter();
  emitter.on('first', listener);
  emitter.on('second', listener);
  emitter.emitAsap('first', { type: 'first' });
  emitter.emitAsap('second', { type: 'second' });

  emitter.flushAsap();
  // Gives any microtask that wasn't cancelled the chance to run, which would show up as a
  // duplicate.
  await Promise.resolve();

  expect(received).toEqual(['second', 'first']);
});
