import { memoizeOnce } from './memoizeOnce';

export const isPassiveEventListenersSupperted = memoizeOnce(() => {
  if (typeof window === 'undefined') return false;
  let isRead = false;
  const options = {
    get passive() {
      isRead = true;
      return true;
    },
  };
  const listener = () => {};
  try {
    window.addEventListener('test', listener, options);
    window.removeEventListener('test', listener);
  } catch {
    // Browsers without the option may refuse an object in its place.
  }
  return isRead;
});

export function isSafariBrowser(): boolean {
  return /^((?!chrome|android).)*safari/i.test(navigator.userAgent);
}

/** Focusing scrolls in Safari whatever it is asked: leave automatic focus off there. */
export const isFocusPreventScrollSupported = memoizeOnce(
  () => typeof navigator !== 'undefined' && !isSafariBrowser(),
);
