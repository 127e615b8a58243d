import type { GallerySection } from './GallerySection';

const files = import.meta.glob<{ default: GallerySection }>('../../**/*.gallery.tsx');

async function loadSection([path, load]: [string, (typeof files)[string]]): Promise<GallerySection> {
  try {
    return (await load()).default;
  } catch (error) {
    // One broken file shows its fault in its place and leaves the others alone.
    const fail = () => {
      throw error;
    };
    return { title: path.split('/').at(-1) ?? path, examples: { 'does not load': fail } };
  }
}

/** All sections of the pages, by title. */
export async function loadGallerySections(): Promise<GallerySection[]> {
  const sections = await Promise.all(Object.entries(files).map(loadSection));
  return sections.sort((a, b) => a.title.localeCompare(b.title));
}
