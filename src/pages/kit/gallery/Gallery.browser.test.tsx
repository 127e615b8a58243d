import { cleanup, render, screen } from '@testing-library/react';
import axe from 'axe-core';
import { afterEach, expect, test, vi } from 'vitest';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { GalleryFrame } from './GalleryFrame';
import type { GalleryLook } from './GalleryLook';
import { loadGallerySections } from './loadGallerySections';
import '../tokens.css';
import '../base.css';

const sections = await loadGallerySections();

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

async function renderGallery(look: Pick<GalleryLook, 'theme' | 'isRightToLeft'>): Promise<void> {
  render(
    <GalleryFrame
      look={{ ...look, state: 'rest', section: null }}
      sections={sections}
      localeData={look.isRightToLeft ? { ...englishLocaleData, locale: 'ar' } : englishLocaleData}
    />,
  );
  await document.fonts.ready;
  // Whatever still fades in would fail for its contrast.
  for (const animation of document.getAnimations()) {
    if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish();
  }
}

function describeViolation({ id, help, nodes }: axe.Result): string[] {
  return nodes.map(({ target, html }) => {
    const section = document.querySelector(String(target[0]))?.closest('section')?.ariaLabel;
    return `${section}: ${id} (${help}) ${html}`;
  });
}

test.each(['light', 'dark'] as const)('nobody is shut out of the %s theme', async (theme) => {
  await renderGallery({ theme, isRightToLeft: false });
  const { violations } = await axe.run(document.body);
  expect(violations.flatMap(describeViolation)).toEqual([]);
});

test.each([false, true])(
  'every example renders without a complaint, right to left: %s',
  async (isRightToLeft) => {
    const complain = vi.spyOn(console, 'error');
    await renderGallery({ theme: 'light', isRightToLeft });
    const examples = sections.flatMap((section) => Object.keys(section.examples));
    expect(screen.getAllByRole('figure')).toHaveLength(examples.length);
    // What examples of failures log is plain text; React's complaints leave places for values.
    expect(complain.mock.calls.filter(([text]) => /%[os]/.test(String(text)))).toEqual([]);
  },
);
