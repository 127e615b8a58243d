/*
 * Draws a decorative board from a few compound paths, with colours from CSS custom properties.
 */
import './SpaceIllustration.css';

/** The columns of a board in front of a rising sun. It fills the available width. */
export function TeamIllustration() {
  // The columns are 50 wide and start at 38, 95 and 152, so a move of 57 leads to the next. They
  // hold three, two and one cards, each inset by 5. The sun, drawn first, shows above and beside
  // the last column.
  return (
    <svg className="SpaceIllustration" viewBox="0 0 240 108" aria-hidden="true">
      <circle cx="192" cy="36" r="20" fill="var(--art-sun)" />
      <path
        d="M38 108V32a6 6 0 0 1 6-6h38a6 6 0 0 1 6 6v76zm57 0V32a6 6 0 0 1 6-6h38a6 6 0 0 1 6 6v76zm57 0V32a6 6 0 0 1 6-6h38a6 6 0 0 1 6 6v76z"
        fill="var(--art-sky-deep)"
      />
      <path
        d="M43 34h40v18H43zm0 25h40v18H43zm0 25h40v18H43zm57-50h40v18h-40zm0 25h40v18h-40zm57-25h40v18h-40z"
        fill="var(--art-paper)"
        stroke="var(--art-paper)"
        strokeWidth="2"
        strokeLinejoin="round"
      />
      <path
        d="M49 43h26M49 68h18M49 93h22M106 43h20M106 68h27M163 43l4 4 7-8M180 43h11"
        fill="none"
        stroke="var(--art-line)"
        strokeWidth="2.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </svg>
  );
}
