import type { GallerySection } from './GallerySection';

const files = import.meta.glob<{ default: GallerySection }>('../../**/*.gallery.tsx');

async function loadSection([path, load]: [string, (typeof files)[string]]): Promise<GallerySection> {
  try {
    return (await load()).default;
  } catch (error) {
    // A file that fails to load becomes a section that shows the error, so the other sections still work.
    const fail = () => {
      throw error;
    };
    return { title: path.split('/').at(-1) ?? path, examples: { 'does not load': fail } };
  }
}

/** Loads every `*.gallery.tsx` file and returns the sections sorted by title. */
export async function loadGallerySections(): Promise<GallerySection[]> {
  const sections = await Promise.all(Object.entries(files).map(loadSection));
  return sections.sort((a, b) => a.title.localeCompare(b.title));
}
