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
  /** The line that slides out. */
  const [lastText, setLastText] = useState<string | null>(null);
  if (text !== children) {
    setText(children);
    if (lastText === null) setLastText(text);
  }

  const stack = useRef<HTMLDivElement>(null);
  const end = useStableCallback(() => setLastText(null));
  const isReplacing = lastText !== null;
  useEndWhileHidden(isReplacing, end);

  useLayoutEffect(() => {
    if (!isReplacing || !stack.current) return;
    const motion = playMotion(stack.current, {
      transform: [`translateY(${stack.current.offsetHeight}px)`, 'none'],
    });
    if (motion) motion.onfinish = end;
    else end();
  }, [isReplacing, end]);

  return (
    <div className="MessageReplacer">
      <div ref={stack} className="MessageReplacer__stack">
        {isReplacing && (
          <div className="MessageReplacer__last" aria-hidden>
            {lastText || PLACEHOLDER}
          </div>
        )}
        {children || PLACEHOLDER}
      </div>
    </div>
  );
}
