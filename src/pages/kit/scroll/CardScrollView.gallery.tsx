/*
 * Shows a card with a fixed header and footer, whose footer button triggers the highlight through
 * the card's ref.
 */
import { useRef } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { CardScrollView, type CardScrollViewHandle } from './CardScrollView';

function Example() {
  const card = useRef<CardScrollViewHandle>(null);
  // The content is 400 pixels high in a box of 160, so it has to scroll. Index 0 still counts as
  // set, so the card animates in.
  return (
    <div style={{ display: 'grid', blockSize: 160 }}>
      <CardScrollView
        ref={card}
        animationEnterIndex={0}
        headerStickyElement={<b style={{ padding: 'var(--space-5)' }}>Header</b>}
        bottomStickyElement={
          <button type="button" style={{ padding: 'var(--space-5)' }} onClick={() => card.current?.blip()}>
            Highlight
          </button>
        }
      >
        <p style={{ blockSize: 400, paddingInline: 'var(--space-5)' }}>Long content</p>
      </CardScrollView>
    </div>
  );
}

export default { title: 'CardScrollView', examples: { rest: Example } } satisfies GallerySection;
