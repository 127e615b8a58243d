import { useSyncExternalStore } from 'react';
import { windowResizeListener } from '../utils/windowResizeListener';

export interface WindowSize {
  readonly width: number;
  readonly height: number;
}

let size: WindowSize = { width: 0, height: 0 };
const subscribers = new Set<() => void>();
let stopListening = () => {};

function measure(): void {
  const { innerWidth: width, innerHeight: height } = window;
  if (width !== size.width || height !== size.height) size = { width, height };
}

function handleResize(): void {
  measure();
  for (const notify of subscribers) notify();
}

function subscribe(notify: () => void): () => void {
  if (subscribers.size === 0) {
    stopListening = windowResizeListener(handleResize);
    measure();
  }
  subscribers.add(notify);
  return () => {
    subscribers.delete(notify);
    if (subscribers.size === 0) stopListening();
  };
}

/** While there are subscribers the cached size is current. Measuring on every render could force a layout. */
function getSize(): WindowSize {
  if (subscribers.size === 0) measure();
  return size;
}

/** Returns the viewport size. All callers share one object and one resize listener. */
export function useWindowSize(): WindowSize {
  return useSyncExternalStore(subscribe, getSize);
}
