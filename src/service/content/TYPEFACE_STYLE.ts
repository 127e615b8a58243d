import typeface from '@fontsource-variable/onest/files/onest-latin-wght-normal.woff2?inline';

/** Declares the application's typeface as "Onest" in a page that loads nothing else. */
export const TYPEFACE_STYLE = `@font-face { font-family: Onest; font-weight: 100 900; src: url(${typeface}) }`;
