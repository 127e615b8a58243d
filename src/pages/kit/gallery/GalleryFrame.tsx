/*
 * Applies a look to the whole document and renders the matching sections inside the providers.
 * Theme and forced state go onto the document element in layout effects, before the browser
 * paints, while the provider passes the same theme to components that read it from context.
 */
import { useLayoutEffect } from 'react';
import type { LocaleData } from '../../../i18n/locale/LocaleData';
import { forceState } from './forceState';
import { GalleryExample } from './GalleryExample';
import type { GalleryLook } from './GalleryLook';
import { GalleryProviders } from './GalleryProviders';
import type { GallerySection } from './GallerySection';
import './GalleryFrame.css';

export interface GalleryFrameProps {
  look: GalleryLook;
  sections: readonly GallerySection[];
  localeData: LocaleData;
}

/** Renders the examples in one theme, text direction and forced state. */
export function GalleryFrame({ look, sections, localeData }: GalleryFrameProps) {
  useLayoutEffect(() => {
    const themeClass = `u-velmo-${look.theme}-theme`;
    document.documentElement.classList.add(themeClass);
    // On a change from light to dark, this removes the light class before the dark one is added,
    // so the two never apply together.
    return () => document.documentElement.classList.remove(themeClass);
  }, [look.theme]);
  useLayoutEffect(() => forceState(look.state), [look.state]);

  // Without a section everything is shown; a title that matches nothing leaves the page empty.
  const shown = sections.filter(({ title }) => !look.section || title === look.section);
  return (
    <GalleryProviders theme={look.theme} localeData={localeData}>
      <main className="GalleryFrame">
        {shown.map(({ title, examples }) => (
          <section key={title} aria-label={title}>
            <h2>{title}</h2>
            {Object.entries(examples).map(([name, example]) => (
              <GalleryExample key={name} name={name} example={example} />
            ))}
          </section>
        ))}
      </main>
    </GalleryProviders>
  );
}
