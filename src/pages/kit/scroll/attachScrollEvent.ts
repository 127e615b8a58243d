type ScrollTarget = Document | Element;

const targets = new Map<() => void, ScrollTarget>();
const listeners = new Map<ScrollTarget, { callbacks: Set<() => void>; stop: () => void }>();

function listen(target: ScrollTarget): { callbacks: Set<() => void>; stop: () => void } {
  const callbacks = new Set<() => void>();
  const run = () => {
    for (const callback of callbacks) callback();
  };
  // Scroll events don't bubble, so those of descendants can only be received in the capture phase.
  target.addEventListener('scroll', run, { capture: true, passive: true });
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

/**
 * Calls the callback whenever the target or one of its descendants scrolls. Attaching the same callback again
 * detaches it from its previous target. Returns a function that detaches the callback.
 */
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
    // The callback may have been attached to another target in the meantime.
    if (targets.get(callback) === element) detach(callback);
  };
}
