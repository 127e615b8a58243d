import { createRoot } from 'react-dom/client';
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import { I18nLocaleLoader } from '../i18n/I18nLocaleLoader';
import { Gallery } from '../pages/kit/gallery/Gallery';
import { GalleryFrame } from '../pages/kit/gallery/GalleryFrame';
import { parseFrameAddress } from '../pages/kit/gallery/GalleryLook';
import { loadGallerySections } from '../pages/kit/gallery/loadGallerySections';

const container = document.getElementById('root');
if (!container) throw new ReferenceError('#root element not found');

const look = parseFrameAddress(location.search);
const [sections, { localeData }] = await Promise.all([
  loadGallerySections(),
  I18nLocaleLoader.create({ detectedLocale: look?.isRightToLeft ? 'ar' : 'en' }),
]);
createRoot(container).render(
  look ? (
    <GalleryFrame look={look} sections={sections} localeData={localeData} />
  ) : (
    <Gallery titles={sections.map(({ title }) => title)} />
  ),
);
