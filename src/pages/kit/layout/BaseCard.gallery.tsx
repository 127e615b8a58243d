/*
 * Shows a card with a button that triggers its highlight through the ref. No `animationEnterIndex`
 * is passed, so the card appears without an enter animation.
 */
import { useRef } from 'react';
import { ButtonRounded } from '../buttons/ButtonRounded';
import type { GallerySection } from '../gallery/GallerySection';
import { BaseCard, type BaseCardHandle } from './BaseCard';

function Blip() {
  const card = useRef<BaseCardHandle>(null);
  return (
    <BaseCard ref={card}>
      <div style={{ padding: 'var(--space-6)' }}>
        <ButtonRounded theme="secondary" onClick={() => card.current?.blip()}>
          Light up
        </ButtonRounded>
      </div>
    </BaseCard>
  );
}

export default { title: 'BaseCard', examples: { rest: Blip } } satisfies GallerySection;
