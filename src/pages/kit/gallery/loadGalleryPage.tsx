/*
 * Chooses between the two kinds of gallery page by the query string. Both need the sections: the
 * top-level page uses just their titles, a frame renders their examples.
 */
import type { ReactNode } from 'react';
import '../../../i18n/locale/localStrings';
import { I18nLocaleLoader } from '../../../i18n/locale/I18nLocaleLoader';
import { Gallery } from './Gallery';
import { GalleryFrame } from './GalleryFrame';
import { parseFrameQuery } from './GalleryLook';
import { loadGallerySections } from './loadGallerySections';

/** Returns a single frame if the query string describes one, and the top-level gallery page otherwise. */
export async function loadGalleryPage(search: string): Promise<ReactNode> {
  const look = parseFrameQuery(search);
  const sections = await loadGallerySections();
  if (!look) return <Gallery titles={sections.map(({ title }) => title)} />;
  // The locale follows from the direction: Arabic for right to left, otherwise English.
  const { localeData } = await I18nLocaleLoader.create({ detectedLocale: look.isRightToLeft ? 'ar' : 'en' });
  return <GalleryFrame look={look} sections={sections} localeData={localeData} />;
}
