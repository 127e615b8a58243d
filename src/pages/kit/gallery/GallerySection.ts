import type { ComponentType } from 'react';

/**
 * The examples of one component, exported as the default of a `*.gallery.tsx` file next to the component.
 * The gallery discovers these files and can show each example in both themes and both text directions.
 */
export interface GallerySection {
  title: string;
  examples: Record<string, ComponentType>;
}
