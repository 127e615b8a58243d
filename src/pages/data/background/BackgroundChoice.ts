/*
 * Models the chosen background and converts it to and from the text kept in the settings. A
 * built-in picture is stored as its bare name, a photo as a prefix followed by URL parameters. The
 * prefix alone decides how a text is read, so no built-in name may start with it.
 */
import { UserSettingsRecordSelectedImage } from '../../../model/enums/UserSettingsRecordSelectedImage';
import type { Photo } from './photoRequests';

export const UNSPLASH_PREFIX = 'unsplash';
/**
 * getThemeBackgroundUrl picks a replacement by position, so reordering this list changes what an
 * outdated name shows.
 */
export const BACKGROUND_IMAGES: readonly string[] = ['31', '32', '33', '34', '35', '36', '37'];

/** A built-in picture or a photo. `uid` is unique across both kinds. */
export type BackgroundChoice =
  | { readonly source: 'bundled'; readonly uid: string; readonly value: string }
  | {
      readonly source: 'unsplash';
      readonly uid: string;
      readonly id: string;
      /** The photo's raw URL, which already has a query string. */
      readonly url: string;
      /** The photo's dominant colour, or an empty string. */
      readonly color: string;
    };

export const customBgImage = {
  bundled: (value: string): BackgroundChoice => ({ source: 'bundled', uid: value, value }),
  unsplash: ({ id, color, urls }: Pick<Photo, 'id' | 'color' | 'urls'>): BackgroundChoice => ({
    source: 'unsplash',
    uid: `${UNSPLASH_PREFIX}${id}`,
    id,
    url: urls.raw,
    color: color ?? '',
  }),
};

export const NO_BACKGROUND = customBgImage.bundled(UserSettingsRecordSelectedImage.NONE);

/**
 * A name missing from BACKGROUND_IMAGES still counts as a picture, since a current one replaces
 * it.
 */
export function hasPicture({ uid }: BackgroundChoice): boolean {
  return (
    uid !== '' &&
    uid !== UserSettingsRecordSelectedImage.NONE &&
    uid !== UserSettingsRecordSelectedImage.BLANK
  );
}

export function serializeToString(choice: BackgroundChoice): string {
  if (choice.source === 'bundled') return choice.value;
  const { id, url, color } = choice;
  // No separator follows the prefix, so the text begins with "unsplashid=". Stored values depend
  // on this and on the parameter names.
  return `${UNSPLASH_PREFIX}${new URLSearchParams({ id, url, color })}`;
}

export function deserializeFromString(text: string): BackgroundChoice {
  if (!text.startsWith(UNSPLASH_PREFIX)) return customBgImage.bundled(text);
  const { id, url, color } = Object.fromEntries(new URLSearchParams(text.slice(UNSPLASH_PREFIX.length)));
  // A photo can't be shown without its ID and URL, but a missing colour is accepted.
  return id && url ? customBgImage.unsplash({ id, color: color ?? null, urls: { raw: url } }) : NO_BACKGROUND;
}
