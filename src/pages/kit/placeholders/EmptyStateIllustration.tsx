/*
 * Draws a small decorative SVG, hidden from screen readers. The shadow filter and the shape of the
 * ground are defined once under generated ids and referenced further down.
 */
import { memo, useId } from 'react';

/** The illustration for empty lists and panes: a low sun, two plants and a strip of land. */
export const EmptyStateIllustration = memo(function EmptyStateIllustration() {
  // References such as `url(#…)` look ids up in the whole document, so two copies on a page need
  // different ones.
  const id = useId();
  const shadowId = `svg-a-${id}`;
  const groundId = `svg-b-${id}`;
  // The ground comes last, so that it covers the lower ends of the stems.
  return (
    <svg
      className="EmptyStateIllustration"
      width="104"
      height="77"
      viewBox="0 0 104 77"
      fill="none"
      aria-hidden="true"
    >
      <defs>
        <filter id={shadowId} x="-10%" y="-20%" width="120%" height="170%">
          <feDropShadow dx="0" dy="4" stdDeviation="2.5" floodColor="black" floodOpacity="0.06" />
        </filter>
        <path id={groundId} d="M8 62C24 50 70 48 96 60c2 1 2 6-1 6H10c-4 0-5-2-2-4z" />
      </defs>
      <circle cx="60" cy="40" r="18" fill="var(--art-sun)" />
      <g stroke="var(--color-done)" strokeWidth="2.5" strokeLinecap="round">
        <path d="M30 58V34M30 46c-6 0-9-3-9-9M30 42c5 0 8-3 8-8" />
        <path d="M84 58V44M84 52c-4 0-6-2-6-6M84 50c3 0 5-2 5-5" />
      </g>
      <use
        href={`#${groundId}`}
        fill="color-mix(in oklab, var(--art-sun) 40%, var(--art-paper))"
        filter={`url(#${shadowId})`}
      />
    </svg>
  );
});
