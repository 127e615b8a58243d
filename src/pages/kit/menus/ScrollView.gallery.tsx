/*
 * Gallery example of a scroll view whose thirty buttons are taller than its 120 pixels.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ScrollView } from './ScrollView';

/**
 * Counts from 1, and each text is unique because it is also the key.
 */
const LINES = Array.from({ length: 30 }, (_, index) => `Line ${index + 1}`);

export default {
  title: 'ScrollView',
  examples: {
    rest: () => (
      <ScrollView maxHeight={120}>
        {LINES.map((line) => (
          <button key={line} type="button" style={{ display: 'block' }}>
            {line}
          </button>
        ))}
      </ScrollView>
    ),
  },
} satisfies GallerySection;
