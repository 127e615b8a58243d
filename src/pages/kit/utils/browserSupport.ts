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
    // Browsers that don't support listener options may throw when given an object.
  }
  return isRead;
});

export function isSafariBrowser(): boolean {
  return /^((?!chrome|android).)*safari/i.test(navigator.userAgent);
}

/** Safari ignores `preventScroll` when focusing, so automatic focus should be turned off there. */
export const isFocusPreventScrollSupported = memoizeOnce(
  () => typeof navigator !== 'undefined' && !isSafariBrowser(),
);
