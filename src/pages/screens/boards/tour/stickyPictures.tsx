/** Two people beside a calendar page. */
export function SessionPicture() {
  // The calendar page spans x 127 to 227. The discs of the two people span 42 to 110 and 244 to
  // 312, which leaves a gap of 17 on either side.
  return (
    <svg viewBox="0 0 354 180" aria-hidden="true">
      <path fill="var(--art-sky)" d="M0 0h354v180H0z" />
      <path fill="var(--art-sky-deep)" d="M0 130h354v50H0z" />
      <rect x="127" y="34" width="100" height="104" rx="12" fill="var(--art-paper)" />
      <path fill="var(--art-sun)" d="M139 34h76a12 12 0 0 1 12 12v14H127V46a12 12 0 0 1 12-12z" />
      <path
        d="m156 98 14 14 28-30"
        fill="none"
        stroke="var(--art-line)"
        strokeWidth="7"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <Person x={76} color="var(--art-land-deep)" />
      <Person x={278} color="var(--art-sun)" />
    </svg>
  );
}

/** A team, and the place of its next member. */
export function InvitePicture() {
  // The three places are 89 units apart, at x 88, 177 and 266. The dashed circle shares the centre
  // height of 96 with the people and has nearly their radius; the plus sign is centred in it.
  return (
    <svg viewBox="0 0 354 148" aria-hidden="true">
      <path fill="var(--art-sky)" d="M0 0h354v148H0z" />
      <path fill="var(--art-sky-deep)" d="M0 130h354v18H0z" />
      <Person x={88} color="var(--art-land-deep)" />
      <Person x={177} color="var(--art-sun)" />
      <circle
        cx="266"
        cy="96"
        r="33"
        fill="none"
        stroke="var(--art-line)"
        strokeWidth="3"
        strokeDasharray="8 8"
      />
      <path
        d="M266 82v28m-14-14h28"
        fill="none"
        stroke="var(--art-line)"
        strokeWidth="5"
        strokeLinecap="round"
      />
    </svg>
  );
}

/**
 * Draws around its own origin, which is moved to (x, 96). With a radius of 34 the disc ends at y
 * 130, where the ground of both pictures begins.
 */
function Person({ x, color }: { x: number; color: string }) {
  return (
    <g transform={`translate(${x} 96)`}>
      <circle r="34" fill={color} />
      <circle cy="-9" r="11" fill="var(--art-paper)" />
      <path d="M-20 18a20 16 0 0 1 40 0z" fill="var(--art-paper)" />
    </g>
  );
}
