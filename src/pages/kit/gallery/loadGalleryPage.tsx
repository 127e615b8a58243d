import type { ReactNode } from 'react';
import { I18nLocaleLoader } from '../../../i18n/locale/I18nLocaleLoader';
import { Gallery } from './Gallery';
import { GalleryFrame } from './GalleryFrame';
import { parseFrameAddress } from './GalleryLook';
import { loadGallerySections } from './loadGallerySections';

/** The gallery, or the one frame of it that the address asks for. */
export async function loadGalleryPage(search: string): Promise<ReactNode> {
  const look = parseFrameAddress(search);
  const sections = await loadGallerySections();
  if (!look) return <Gallery titles={sections.map(({ title }) => title)} />;
  const { localeData } = await I18nLocaleLoader.create({ detectedLocale: look.isRightToLeft ? 'ar' : 'en' });
  return <GalleryFrame look={look} sections={sections} localeData={localeData} />;
}
