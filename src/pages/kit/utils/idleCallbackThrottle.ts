export interface IdleThrottled<This, Parameters extends unknown[]> {
  (this: This, ...parameters: Parameters): void;
  cancel(): void;
  /** Runs the pending call immediately, if there is one. */
  flush(): void;
}

function requestIdle(run: () => void): () => void {
  if (typeof requestIdleCallback === 'function' && typeof cancelIdleCallback === 'function') {
    const handle = requestIdleCallback(run);
    return () => cancelIdleCallback(handle);
  }
  if (typeof requestAnimationFrame === 'function' && typeof cancelAnimationFrame === 'function') {
    const handle = requestAnimationFrame(run);
    return () => cancelAnimationFrame(handle);
  }
  const timer = setTimeout(run, 1);
  return () => clearTimeout(timer);
}

/** Returns a function that calls `fn` once when the browser is next idle, with the latest arguments. */
export function idleCallbackThrottle<This, Parameters extends unknown[]>(
  fn: (this: This, ...parameters: Parameters) => void,
): IdleThrottled<This, Parameters> {
  let waiting: { target: This; parameters: Parameters; cancel: () => void } | null = null;

  const run = () => {
    if (!waiting) return;
    const { target, parameters } = waiting;
    waiting = null;
    fn.apply(target, parameters);
  };

  function throttled(this: This, ...parameters: Parameters): void {
    waiting = { target: this, parameters, cancel: waiting?.cancel ?? requestIdle(run) };
  }

  const cancel = () => {
    waiting?.cancel();
    waiting = null;
  };

  const flush = () => {
    waiting?.cancel();
    run();
  };

  return Object.assign(throttled, { cancel, flush });
}
