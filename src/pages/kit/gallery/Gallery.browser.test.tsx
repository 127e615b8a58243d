/*
 * Renders the whole gallery in a real browser and checks it as one page. The sections are loaded
 * once, before the tests are registered, and both tests share them. Each test mounts them through
 * `renderGallery`, which returns only when lazy code, fonts and finite animations have settled.
 * One test runs axe in both themes, the other compares the examples with the figures on the page
 * and reads the console in both text directions.
 */
import { act, cleanup, render, screen, within } from '@testing-library/react';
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
  // The theme class sits on the document element, so unmounting must run its effect cleanup before
  // the next theme is rendered.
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
  // Some examples show a placeholder until their lazily loaded code arrives.
  await act(() => vi.dynamicImportSettled());
  await document.fonts.ready;
  // An element that is still fading in would fail the contrast check.
  for (const animation of document.getAnimations()) {
    // `finish()` throws for an animation that repeats forever, so those keep running.
    if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish();
  }
}

const getSection = (name: string) => screen.getByRole('region', { name });

/**
 * Returns one line per affected element, so a failed comparison with the empty list prints the
 * section and markup to look at.
 */
function describeViolation({ id, help, nodes }: axe.Result): string[] {
  return nodes.map(({ target, html }) => {
    const section = document.querySelector(String(target[0]))?.closest('section')?.ariaLabel;
    return `${section}: ${id} (${help}) ${html}`;
  });
}

test.each(['light', 'dark'] as const)('the %s theme has no accessibility violations', async (theme) => {
  await renderGallery({ theme, isRightToLeft: false });
  // The lazily loaded examples must be checked too, not just their placeholders.
  expect(within(getSection('SyncPhoneField')).getAllByRole('combobox')).not.toEqual([]);
  expect(within(getSection('EmojiPicker')).queryAllByLabelText(/^Loading/)).toEqual([]);
  const { violations } = await axe.run(document.body);
  expect(violations.flatMap(describeViolation)).toEqual([]);
});

test.each([false, true])(
  'every example renders without a React warning (right to left: %s)',
  async (isRightToLeft) => {
    // The spy must exist before rendering, because React logs its warnings while it renders.
    const logError = vi.spyOn(console, 'error');
    await renderGallery({ theme: 'light', isRightToLeft });
    const examples = sections.flatMap((section) => Object.keys(section.examples));
    expect(screen.getAllByRole('figure')).toHaveLength(examples.length);
    // Examples of error states log plain text on purpose. React's warnings contain format specifiers.
    expect(logError.mock.calls.filter(([text]) => /%[os]/.test(String(text)))).toEqual([]);
  },
);
