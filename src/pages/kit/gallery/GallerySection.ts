import type { ComponentType } from 'react';

/**
 * A component's states in the gallery: `Button.gallery.tsx` beside `Button.tsx` exports one as default.
 * Every example is shown in light, dark and right-to-left; the gallery finds the files itself.
 */
export interface GallerySection {
  title: string;
  examples: Record<string, ComponentType>;
}
