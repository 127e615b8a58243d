/*
 * Shows thirty block buttons in `ScrollView` and again in `SimpleScrollView`, both limited to a
 * height of 120 so that the content overflows and the two can be compared.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ScrollView } from './ScrollView';
import { SimpleScrollView } from './SimpleScrollView';

const LINES = Array.from({ length: 30 }, (_, index) => `Line ${index + 1}`);

const BUTTONS = LINES.map((line) => (
  <button key={line} type="button" style={{ display: 'block' }}>
    {line}
  </button>
));

export default {
  title: 'ScrollView',
  examples: {
    rest: () => <ScrollView maxHeight={120}>{BUTTONS}</ScrollView>,
    simple: () => <SimpleScrollView style={{ maxBlockSize: 120 }}>{BUTTONS}</SimpleScrollView>,
  },
} satisfies GallerySection;
