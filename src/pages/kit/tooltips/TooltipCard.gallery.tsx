/*
 * Gallery examples for the card and for two animation helpers, each a small component with its own
 * state. Clicking steps through the states, so that transitions can be watched in both directions.
 */
import { useState } from 'react';
import { MessageReplacer } from '../animation/MessageReplacer';
import { UnsafeHeightTransition } from '../animation/UnsafeHeightTransition';
import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { TooltipCard } from './TooltipCard';

/**
 * The caller owns the open state: the button toggles it, and the card can only ask for closing
 * through its callback.
 */
function Opened() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <TooltipCard
      isVisible={isOpen}
      direction="BOTTOM_LEFT"
      onOutSideClick={() => setIsOpen(false)}
      render={(setAnchor) => (
        <button
          ref={setAnchor}
          type="button"
          className={getButtonLook('quiet')}
          onClick={() => setIsOpen(!isOpen)}
        >
          Show the card
        </button>
      )}
      renderTooltip={() => 'It stays until you click elsewhere.'}
    />
  );
}

const LINES = ['Saving', 'Saved', 'Everything is up to date'];

function Replaced() {
  const [index, setIndex] = useState(0);
  // The remainder wraps the index: from 2, (2 + 1) % 3 gives 0, the first line again.
  return (
    <button type="button" onClick={() => setIndex((index + 1) % LINES.length)}>
      <MessageReplacer>{LINES[index] ?? ''}</MessageReplacer>
    </button>
  );
}

function Growing() {
  const [count, setCount] = useState(1);
  return (
    <UnsafeHeightTransition>
      <button type="button" onClick={() => setCount((count % 4) + 1)}>
        {Array.from({ length: count }, (_, index) => `Line ${index + 1}`).map((line) => (
          <div key={line}>{line}</div>
        ))}
      </button>
    </UnsafeHeightTransition>
  );
}

export default {
  title: 'TooltipCard',
  examples: { opened: Opened, 'text that changes': Replaced, 'animated height': Growing },
} satisfies GallerySection;
