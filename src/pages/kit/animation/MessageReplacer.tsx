import { useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { playMotion } from './playMotion';
import { useEndWhileHidden } from './useEndWhileHidden';
import './MessageReplacer.css';

/** Keeps the line's height where there is no text. */
const PLACEHOLDER = '\u00a0';

/** One line of text; a new text pushes the old one up and out. */
export function MessageReplacer({ children }: { children: string }) {
  // The shown text, and during a replacement the ones before it.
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
    // A text that comes during a replacement goes on from where that has got to.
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
              // biome-ignore lint/suspicious/noArrayIndexKey: the same text may come twice, and none changes its place.
              <div key={index}>{text || PLACEHOLDER}</div>
            ))}
          </div>
        )}
        {children || PLACEHOLDER}
      </div>
    </div>
  );
}
