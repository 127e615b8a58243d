import { isPassiveEventListenersSupperted } from '../utils/browserSupport';

type ScrollTarget = Document | Element;

const targets = new Map<() => void, ScrollTarget>();
const listeners = new Map<ScrollTarget, { callbacks: Set<() => void>; stop: () => void }>();

function listen(target: ScrollTarget): { callbacks: Set<() => void>; stop: () => void } {
  const callbacks = new Set<() => void>();
  const run = () => {
    for (const callback of callbacks) callback();
  };
  // While capturing, a document also hears what scrolls inside it.
  const options = isPassiveEventListenersSupperted() ? { capture: true, passive: true } : true;
  target.addEventListener('scroll', run, options);
  return { callbacks, stop: () => target.removeEventListener('scroll', run, true) };
}

function detach(callback: () => void): void {
  const target = targets.get(callback);
  const listener = target && listeners.get(target);
  if (!listener) return;
  targets.delete(callback);
  listener.callbacks.delete(callback);
  if (listener.callbacks.size > 0) return;
  listener.stop();
  listeners.delete(target);
}

/** Runs the callback whenever the target, or something inside it, scrolls. One callback has one target at a time. Returns the function that ends it. */
export function attachScrollEvent(target: ScrollTarget | Window, callback: () => void): () => void {
  const element = 'document' in target ? target.document : target;
  detach(callback);
  let listener = listeners.get(element);
  if (!listener) {
    listener = listen(element);
    listeners.set(element, listener);
  }
  targets.set(callback, element);
  listener.callbacks.add(callback);
  return () => {
    // Meanwhile the callback may belong to another target.
    if (targets.get(callback) === element) detach(callback);
  };
}
