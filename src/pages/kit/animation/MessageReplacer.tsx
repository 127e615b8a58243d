import { useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { playMotion } from './playMotion';
import { useEndWhileHidden } from './useEndWhileHidden';
import './MessageReplacer.css';

/** A non-breaking space keeps the line height when the text is empty. */
const PLACEHOLDER = '\u00a0';

/**
 * Shows one line of text. When the text changes, the new line pushes the old line up and out. Further changes in the
 * meantime appear in the new line at once, so that whoever leafs through months quickly always reads the current one.
 */
export function MessageReplacer({ children }: { children: string }) {
  const [text, setText] = useState(children);
  /** The line that slides out. Each slide has an object of its own, because the next may begin as one ends. */
  const [last, setLast] = useState<{ text: string } | null>(null);
  if (text !== children) {
    setText(children);
    if (!last) setLast({ text });
  }

  const stack = useRef<HTMLDivElement>(null);
  const end = useStableCallback(() => setLast(null));
  useEndWhileHidden(last !== null, end);

  useLayoutEffect(() => {
    if (!last || !stack.current) return;
    const motion = playMotion(stack.current, {
      transform: [`translateY(${stack.current.offsetHeight}px)`, 'none'],
    });
    if (motion) motion.onfinish = end;
    else end();
  }, [last, end]);

  return (
    <div className="MessageReplacer">
      <div ref={stack} className="MessageReplacer__stack">
        {last && (
          <div className="MessageReplacer__last" aria-hidden>
            {last.text || PLACEHOLDER}
          </div>
        )}
        {children || PLACEHOLDER}
      </div>
    </div>
  );
}
