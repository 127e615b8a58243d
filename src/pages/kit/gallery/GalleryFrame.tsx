import { useLayoutEffect } from 'react';
import { I18nProvider } from '../../../i18n/I18nProvider';
import type { LocaleData } from '../../../i18n/LocaleData';
import { AppThemeContext } from '../hooks/AppThemeContext';
import { forceState } from './forceState';
import { GalleryExample } from './GalleryExample';
import type { GalleryLook } from './GalleryLook';
import type { GallerySection } from './GallerySection';
import './GalleryFrame.css';

export interface GalleryFrameProps {
  look: GalleryLook;
  sections: readonly GallerySection[];
  localeData: LocaleData;
}

/** All examples in one look. */
export function GalleryFrame({ look, sections, localeData }: GalleryFrameProps) {
  useLayoutEffect(() => {
    const themeClass = `u-velmo-${look.theme}-theme`;
    document.documentElement.classList.add(themeClass);
    return () => document.documentElement.classList.remove(themeClass);
  }, [look.theme]);
  useLayoutEffect(() => forceState(look.state), [look.state]);

  const shown = sections.filter(({ title }) => !look.section || title === look.section);
  return (
    <AppThemeContext value={look.theme}>
      <I18nProvider {...localeData}>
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
      </I18nProvider>
    </AppThemeContext>
  );
}
