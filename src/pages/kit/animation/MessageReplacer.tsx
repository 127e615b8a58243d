import { useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { playMotion } from './playMotion';
import { useEndWhileHidden } from './useEndWhileHidden';
import './MessageReplacer.css';

/** A non-breaking space keeps the line height when the text is empty. */
const PLACEHOLDER = '\u00a0';

/** Shows one line of text. When the text changes, the new line pushes the old line up and out. */
export function MessageReplacer({ children }: { children: string }) {
  // The current text is last; during the animation the previous texts precede it.
  const [texts, setTexts] = useState([children]);
  if (texts.at(-1) !== children) setTexts([...texts, children]);

  const stack = useRef<HTMLDivElement>(null);
  const motion = useRef<Animation>(null);
  const end = useStableCallback(() => setTexts([children]));
  const isReplacing = texts.length > 1;
  useEndWhileHidden(isReplacing, end);

  const { length } = texts;
  useLayoutEffect(() => {
    if (length < 2 || !stack.current) return;
    // If the text changes during the animation, continue from the current offset.
    const shift = new DOMMatrixReadOnly(getComputedStyle(stack.current).transform).m42;
    const start = stack.current.offsetHeight + shift;
    motion.current?.cancel();
    motion.current = playMotion(stack.current, { transform: [`translateY(${start}px)`, 'none'] });
    if (motion.current) motion.current.onfinish = end;
    else end();
  }, [length, end]);

  return (
    <div className="MessageReplacer">
      <div ref={stack} className="MessageReplacer__stack">
        {isReplacing && (
          <div className="MessageReplacer__last" aria-hidden>
            {texts.slice(0, -1).map((text, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: texts can repeat and are never reordered
              <div key={index}>{text || PLACEHOLDER}</div>
            ))}
          </div>
        )}
        {children || PLACEHOLDER}
      </div>
    </div>
  );
}
