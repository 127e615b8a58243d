import { useSyncExternalStore } from 'react';
import { windowResizeListener } from '../utils/windowResizeListener';

export interface WindowSize {
  readonly width: number;
  readonly height: number;
}

let size: WindowSize = { width: 0, height: 0 };
const users = new Set<() => void>();
let stopListening = () => {};

function measure(): void {
  const { innerWidth: width, innerHeight: height } = window;
  if (width !== size.width || height !== size.height) size = { width, height };
}

function handleResize(): void {
  measure();
  for (const notify of users) notify();
}

function subscribe(notify: () => void): () => void {
  if (users.size === 0) {
    stopListening = windowResizeListener(handleResize);
    measure();
  }
  users.add(notify);
  return () => {
    users.delete(notify);
    if (users.size === 0) stopListening();
  };
}

/** While somebody listens the record is current: asking the window in every rendering could force its layout. */
function getSize(): WindowSize {
  if (users.size === 0) measure();
  return size;
}

/** The size of the window's inner area: one record for all who ask. */
export function useWindowSize(): WindowSize {
  return useSyncExternalStore(subscribe, getSize);
}
