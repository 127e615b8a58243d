import { useLayoutEffect, useState } from 'react';
import { isTypingIn } from './watchTyping';

/**
 * Returns the value, but the previous one until the user has left the text field in which they are typing. Somebody
 * else may have changed the value, and the change would close the field in the middle of a word.
 */
export function useHeldWhileTyping<Value>(value: Value): Value {
  const [held, setHeld] = useState(value);
  useLayoutEffect(() => {
    if (held === value) return;
    const update = () => {
      if (!isTypingIn(document.activeElement)) setHeld(value);
    };
    update();
    // The next element gets the focus only after the event.
    const scheduleUpdate = () => void setTimeout(update);
    window.addEventListener('focusout', scheduleUpdate);
    return () => window.removeEventListener('focusout', scheduleUpdate);
  }, [held, value]);
  return held;
}
