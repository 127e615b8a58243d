/** A card that a bolt of lightning moves from one column of a board to the next. */
export function AutomationIllustration() {
  // Both columns are 68 wide and leave a gap from 76 to 124, so the bolt, which spans 84 to 116,
  // is centred at 100 like the circle. The dashed outline is inset by half its stroke: 15.75 minus
  // 0.75 gives 15, and its outer size is 54 by 22, exactly that of a card. Later shapes cover
  // earlier ones, so the bolt has to stay last.
  return (
    <svg width="200" height="112" viewBox="0 0 200 112" aria-hidden="true">
      <circle cx="100" cy="52" r="44" fill="var(--art-sun)" />
      <g fill="var(--art-sky-deep)">
        <rect x="8" y="16" width="68" height="96" rx="8" />
        <rect x="124" y="16" width="68" height="96" rx="8" />
      </g>
      <g fill="var(--art-paper)">
        <rect x="15" y="24" width="54" height="22" rx="4" />
        <rect x="131" y="24" width="54" height="22" rx="4" />
        <rect x="131" y="52" width="54" height="22" rx="4" />
      </g>
      <rect
        x="15.75"
        y="52.75"
        width="52.5"
        height="20.5"
        rx="4"
        fill="none"
        stroke="var(--art-paper)"
        strokeWidth="1.5"
        strokeDasharray="4 4"
      />
      <path
        d="M22 35h28M138 35h34"
        fill="none"
        stroke="var(--art-line)"
        strokeWidth="2.5"
        strokeLinecap="round"
      />
      <path
        d="m139 63 4 4 7-8M157 63h20"
        fill="none"
        stroke="var(--color-done)"
        strokeWidth="2.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <path
        d="M105 30 84 62h14l-4 22 22-32h-14z"
        fill="var(--art-paper)"
        stroke="var(--art-line)"
        strokeWidth="2.5"
        strokeLinejoin="round"
      />
    </svg>
  );
}
