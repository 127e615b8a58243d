import { BACKGROUND_IMAGES, type BackgroundChoice } from './BackgroundChoice';

export const APP_IMAGE_BG_HD_WIDTH = 1920;
export const APP_IMAGE_BG_4K_WIDTH = 3840;

/** Returns the picture's URL for each size. Built-in pictures are vector drawings, so one file serves all sizes. */
export function getThemeBackgroundUrl(choice: BackgroundChoice, { isDarkMode }: { isDarkMode: boolean }) {
  const getUrl = (width: number) =>
    choice.source === 'unsplash'
      ? `${choice.url}&w=${width}`
      : `/assets/themes/${isDarkMode ? 'dark/' : ''}4k/${getPictureFileName(choice.value)}.svg`;
  return {
    '4k': getUrl(APP_IMAGE_BG_4K_WIDTH),
    hd: getUrl(APP_IMAGE_BG_HD_WIDTH),
    thumbnail: getUrl(400),
    settingsThumbnail: getUrl(44),
  };
}

/** Settings may still name a picture that is no longer offered. One of the current pictures replaces it. */
function getPictureFileName(identifier: string): string | undefined {
  if (BACKGROUND_IMAGES.includes(identifier)) return identifier;
  return BACKGROUND_IMAGES.at((Number.parseInt(identifier, 10) || 0) % BACKGROUND_IMAGES.length);
}
