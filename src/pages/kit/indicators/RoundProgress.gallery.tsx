/*
 * Shows the ring running, paused and half emptied.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { RoundProgress } from './RoundProgress';

/**
 * The label changes when the countdown calls back. The paused example never starts its timer, so
 * it keeps showing "8 s", while the running one switches to the tick after eight seconds.
 */
function Ring({ paused = false }: { paused?: boolean }) {
  const [isOver, setIsOver] = useState(false);
  return (
    <RoundProgress
      size={36}
      lineWidth={2}
      duration={8}
      paused={paused}
      onAnimationEnd={() => setIsOver(true)}
    >
      {isOver ? '✓' : '8 s'}
    </RoundProgress>
  );
}

export default {
  title: 'RoundProgress',
  examples: {
    running: () => <Ring />,
    paused: () => <Ring paused />,
    'half the ring': () => <RoundProgress size={36} lineWidth={2} value={0.5} />,
  },
} satisfies GallerySection;
