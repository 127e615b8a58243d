/*
 * Draws the signature as an inline vector image. It uses `currentColor`, so the strokes follow the
 * surrounding text colour in light and dark themes, and the translated label lets screen readers
 * announce it as one image.
 */
import { useI18n } from '../../../../i18n/useI18n';

/** The handwritten signature under the text about the application. */
export function SettingsMenuSignature() {
  return (
    <svg
      width="132"
      height="48"
      viewBox="0 0 132 48"
      fill="none"
      stroke="currentColor"
      strokeWidth="2.200"
      strokeLinecap="round"
      role="img"
      aria-label={useI18n().formatMessage('SettingsMenuAboutTab.signature.alt')}
    >
      <path d="M6 13c5 7 9 18 12 29 4-13 10-24 20-31" />
      <path d="M35 34c8 0 13-5 11-9-2-4-10-1-10 8 0 9 10 9 16 3 8-8 14-28 10-30-5-2-8 18-6 30 1 6 6 6 10 0 2-6 4-10 6-10 3 0 0 10-1 15 3-9 7-15 11-15 3 0 0 10-1 15 3-9 7-15 11-15 3 0-1 10 1 14 2 2 6 0 9-5 2-7 8-11 12-8 4 4-2 15-8 14-5-1-4-11 4-15 4 4 10 4 16 0" />
    </svg>
  );
}
