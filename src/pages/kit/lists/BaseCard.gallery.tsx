/*
 * Shows a card whose button calls the card's own handle, so that the highlight can be replayed by
 * hand; without an enter index, the card appears with no enter animation.
 */
import { useRef } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { ButtonRounded } from '../menus/ButtonRounded';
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
