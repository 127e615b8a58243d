import type { AppTheme } from '../hooks/AppThemeContext';

export const FORCED_STATES = ['rest', 'hover', 'focus'] as const;

/** How one frame of the gallery shows its components; part of the frame's address. */
export interface GalleryLook {
  theme: AppTheme;
  isRightToLeft: boolean;
  state: (typeof FORCED_STATES)[number];
  /** Title of the only section to show; none for all. */
  section: string | null;
}

export function getFrameAddress({ theme, isRightToLeft, state, section }: GalleryLook): string {
  const query = new URLSearchParams({ theme, state });
  if (isRightToLeft) query.set('direction', 'rtl');
  if (section) query.set('section', section);
  return `?${query}`;
}

/** None for the gallery's own page, which holds the frames. */
export function parseFrameAddress(search: string): GalleryLook | null {
  const query = new URLSearchParams(search);
  if (!query.has('theme')) return null;
  return {
    theme: query.get('theme') === 'dark' ? 'dark' : 'light',
    isRightToLeft: query.get('direction') === 'rtl',
    state: FORCED_STATES.find((state) => state === query.get('state')) ?? 'rest',
    section: query.get('section'),
  };
}
