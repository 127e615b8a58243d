/*
 * Shows relative times for three ages, one of them without the tooltip.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { TimeAgo } from './TimeAgo';

const MINUTE = 60_000;
/**
 * Fixed at load, so the examples age while the page stays open.
 */
const start = Date.now();

export default {
  title: 'TimeAgo',
  examples: {
    'just now': () => <TimeAgo date={start} />,
    'some minutes': () => <TimeAgo date={start - 8 * MINUTE} />,
    'some months': () => <TimeAgo date={start - 100_000 * MINUTE} showTooltip={false} />,
  },
} satisfies GallerySection;
