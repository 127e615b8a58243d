import type { AppTheme } from '../hooks/AppThemeContext';

export const FORCED_STATES = ['rest', 'hover', 'focus'] as const;

/** The display options of one gallery frame. They are encoded in the frame's URL. */
export interface GalleryLook {
  theme: AppTheme;
  isRightToLeft: boolean;
  state: (typeof FORCED_STATES)[number];
  /** The title of the only section to show, or null to show all sections. */
  section: string | null;
}

export function getFrameUrl({ theme, isRightToLeft, state, section }: GalleryLook): string {
  const query = new URLSearchParams({ theme, state });
  if (isRightToLeft) query.set('direction', 'rtl');
  if (section) query.set('section', section);
  return `?${query}`;
}

/** Returns null for the gallery's top-level page, which contains the frames. */
export function parseFrameQuery(search: string): GalleryLook | null {
  const query = new URLSearchParams(search);
  if (!query.has('theme')) return null;
  return {
    theme: query.get('theme') === 'dark' ? 'dark' : 'light',
    isRightToLeft: query.get('direction') === 'rtl',
    state: FORCED_STATES.find((state) => state === query.get('state')) ?? 'rest',
    section: query.get('section'),
  };
}
