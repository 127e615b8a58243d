/*
 * Checks in a real browser how a choice of background travels from the settings menu or the photo
 * search to the page and the stored settings. Each test renders the whole application, and the
 * outcome is read from the root element's classes, the background layers, the fake desktop's
 * settings or the focus. Much of this happens asynchronously, so the tests wait with `find`
 * queries and `expect.poll` before they go on.
 */
import { screen } from '@testing-library/react';
import { getContrast, parseToRgba, rgba } from 'color2k';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../../test/pages/renderApplication';
import { UserSettingsTheme } from '../../../../model/enums/UserSettingsTheme';
import { UserSettingsRecord } from '../../../../model/records/UserSettingsRecord';
import { customBgImage, serializeToString } from '../../../data/background/BackgroundChoice';

const RECORDS = { category: [{ id: 'home', name: 'Home', isDefault: true }] };
/**
 * The id doubles as the description and there is no user name, so the tile's accessible name is
 * the id itself: `createPhoto('a lake')` is found as the button "a lake".
 */
const createPhoto = (id: string) => ({
  id,
  color: '#102030',
  alt_description: id,
  urls: { raw: `/missing/${id}?format=jpg` },
});

/**
 * Other classes on the root element are filtered out, so the tests can compare with exact lists.
 */
const getImageClasses = () =>
  [...document.documentElement.classList].filter((name) => name.startsWith('AppImage'));
const getLayers = () => [...document.querySelectorAll<HTMLElement>('.AppImageAnimatedDom__element')];

/**
 * Waits for the dialog, so that callers can query its contents right away.
 */
async function openSettings() {
  await userEvent.click(document.querySelector('.AppSidebarProfile') as Element);
  await screen.findByRole('dialog', { name: 'Settings' });
}

test('a choice changes the background of the current theme only', async () => {
  const { desktop } = await renderApplication(RECORDS);
  expect(getImageClasses()).toEqual(['AppImage__hasImage', 'AppImage__lightImage']);
  await openSettings();
  await userEvent.click(screen.getByRole('button', { name: 'select calm for background image' }));
  // Polls until a single layer without children is left, which is how the calm background appears
  // in the document.
  await expect.poll(() => getLayers().map((layer) => layer.childElementCount)).toEqual([0]);
  expect(getImageClasses()).toEqual([]);
  // The dark image must keep its value '37' while the light one becomes 'NONE'.
  await expect
    .poll(() => desktop.userDetails?.webConfig)
    .toMatchObject({ selectedImage: 'NONE', selectedImageDark: '37' });
});

test('a photo is used only after its download was reported, and its colour shows if it fails to load', async () => {
  const { fetch } = await renderApplication(RECORDS);
  // Read by the mock at each request, so changing it later changes the answer without a new mock.
  let isReportRefused = true;
  fetch.mockImplementation(async (input) => {
    const { pathname, searchParams } = new URL(String(input));
    if (pathname.endsWith('/download')) return new Response('{}', { status: isReportRefused ? 500 : 200 });
    // The result is named after the query, so "fox" yields "a fox". Finding that button proves
    // that the typed text reached the request.
    if (pathname === '/search/photos')
      return Response.json({ results: [createPhoto(`a ${searchParams.get('query')}`)] });
    return Response.json(pathname.startsWith('/collections') ? [createPhoto('a lake')] : {});
  });
  await openSettings();
  await userEvent.click(screen.getByRole('button', { name: 'Background' }));
  await screen.findByRole('button', { name: 'a lake' });
  await userEvent.click(screen.getByRole('button', { name: 'Search over 10,000 images' }));
  // Without this wait, the next query could find the "a lake" tile of the tab that is just closing
  // instead of the one in the search.
  await expect.poll(() => screen.queryByRole('dialog', { name: 'Settings' })).toBeNull();
  await screen.findByRole('button', { name: 'a lake' });
  // Nothing is clicked before typing, so this also relies on the search field having received the
  // focus.
  await userEvent.keyboard('fox');
  await userEvent.click(await screen.findByRole('button', { name: 'a fox' }));
  await screen.findByText('There was an error. Please try again');
  // After the refused report, the earlier light image must still be in place.
  expect(getImageClasses()).toContain('AppImage__lightImage');

  isReportRefused = false;
  await userEvent.click(screen.getByRole('button', { name: 'a fox' }));
  // The photo's `#102030` in decimal: 10, 20 and 30 in hex are 16, 32 and 48.
  await expect.poll(() => getLayers().map(({ style }) => style.backgroundColor)).toEqual(['rgb(16, 32, 48)']);
  expect(getImageClasses()).toContain('AppImage__darkImage');
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
});

test('the title is readable on a white photo in the dark theme', async () => {
  const photo = serializeToString(customBgImage.unsplash({ ...createPhoto('snow'), color: '#ffffff' }));
  await renderApplication(RECORDS, (desktop) => {
    const webConfig = { theme: UserSettingsTheme.DARK, selectedImageDark: photo };
    desktop.signIn({ webConfig: UserSettingsRecord.create(webConfig) });
  });
  const title = await screen.findByRole('heading', { level: 1 });
  // Skips the first layer and takes the second, whose translucent colour lies over the photo.
  const [, dim] = getLayers();
  if (!dim) throw new Error('The photo is not dimmed');
  const [red, green, blue, opacity] = parseToRgba(getComputedStyle(dim).backgroundColor);
  // Blends the dimming colour over white, channel by channel. A black layer with an opacity of 0.6
  // would give 0 * 0.6 + 255 * 0.4 = 102.
  const mix = (channel: number) => Math.round(channel * opacity + 255 * (1 - opacity));
  const background = rgba(mix(red), mix(green), mix(blue), 1);
  expect(getContrast(getComputedStyle(title).color, background)).toBeGreaterThan(4.5);
});

test('after the photo search, which closes the settings, the focus returns to their button', async () => {
  await renderApplication({ ...RECORDS, task: [{ id: 'milk', title: 'Buy milk', categoryId: 'home' }] });
  // A task has the focus before the settings open, so the test can tell a return to the settings
  // button from a return to whatever was focused earlier.
  (await screen.findByRole('button', { name: 'Buy milk' })).focus();
  await openSettings();
  await userEvent.click(screen.getByRole('button', { name: 'Background' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Search over 10,000 images' }));
  await screen.findByPlaceholderText('Search over 10,000 images');
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => document.activeElement?.className).toContain('AppSidebarProfile');
});
