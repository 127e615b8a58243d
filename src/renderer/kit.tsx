/*
 * Renders the page that `loadGalleryPage` builds from the query string, and fails early if `#root`
 * is missing.
 */
import { createRoot } from 'react-dom/client';
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import { loadGalleryPage } from '../pages/kit/gallery/loadGalleryPage';

const container = document.getElementById('root');
if (!container) throw new ReferenceError('#root element not found');

createRoot(container).render(await loadGalleryPage(location.search));
