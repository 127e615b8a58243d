/*
 * Keeps the chosen section, forced state and text direction, and passes them to two frames through
 * their URLs. A change to any of them gives both frames a new `src`, so each loads its page again
 * with the new look. The two frames differ only in their theme.
 */
import { useState } from 'react';
import { APP_THEME_DARK, APP_THEME_LIGHT } from '../hooks/AppThemeContext';
import { FORCED_STATES, type GalleryLook, getFrameUrl } from './GalleryLook';
import './Gallery.css';

const THEMES = [APP_THEME_LIGHT, APP_THEME_DARK] as const;

/** The page that `npm run kit` opens. It shows the components in the light and dark themes side by side. */
export function Gallery({ titles }: { titles: readonly string[] }) {
  // Null stands for all sections. It is also the first entry of the button list, so "Everything"
  // is marked as current at the start, and choosing it leaves the section out of the URL.
  const [section, setSection] = useState<string | null>(null);
  const [state, setState] = useState<GalleryLook['state']>('rest');
  const [isRightToLeft, setIsRightToLeft] = useState(false);

  return (
    <div className="Gallery">
      <nav>
        <fieldset>
          {FORCED_STATES.map((name) => (
            <label key={name}>
              <input type="radio" name="state" checked={state === name} onChange={() => setState(name)} />
              {name}
            </label>
          ))}
          <label>
            <input
              type="checkbox"
              checked={isRightToLeft}
              onChange={(event) => setIsRightToLeft(event.target.checked)}
            />
            right to left
          </label>
        </fieldset>
        {[null, ...titles].map((title) => (
          <button
            key={title}
            type="button"
            aria-current={title === section}
            onClick={() => setSection(title)}
          >
            {title ?? 'Everything'}
          </button>
        ))}
      </nav>
      {THEMES.map((theme) => (
        <iframe key={theme} title={theme} src={getFrameUrl({ theme, isRightToLeft, state, section })} />
      ))}
    </div>
  );
}
