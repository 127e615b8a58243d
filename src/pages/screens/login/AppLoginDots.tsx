const COLUMNS = 4;
const COUNT = 20;
const RADIUS = 39;
const FIRST = { x: RADIUS, y: RADIUS };
const STEP = { x: 386 / 3, y: 112 };

/** Returns the SVG path of a disc's lit part, which grows from the right edge like a moon phase. */
function getPhasePath(phase: number, x: number, y: number): string {
  const edge = RADIUS - (2 * RADIUS * phase) / (COUNT - 1);
  const sweep = edge < 0 ? 1 : 0;
  return `M${x} ${y - RADIUS}a${RADIUS} ${RADIUS} 0 0 1 0 ${2 * RADIUS}a${Math.abs(edge)} ${RADIUS} 0 0 ${sweep} 0 ${-2 * RADIUS}z`;
}

/** The sign-in illustration: a grid of discs that fill up gradually and end in a sun. */
export function AppLoginDots({ className }: { className?: string }) {
  return (
    <svg className={className} viewBox="0 0 464 526" preserveAspectRatio="xMinYMax meet" aria-hidden="true">
      {Array.from({ length: COUNT }, (_, phase) => {
        const x = FIRST.x + (phase % COLUMNS) * STEP.x;
        const y = FIRST.y + Math.floor(phase / COLUMNS) * STEP.y;
        const isSun = phase === COUNT - 1;
        return (
          <g key={`${x} ${y}`}>
            <circle cx={x} cy={y} r={RADIUS} fill="var(--art-land-deep)" opacity="0.5" />
            {isSun ? (
              <circle cx={x} cy={y} r={RADIUS} fill="var(--art-sun)" />
            ) : (
              <path d={getPhasePath(phase, x, y)} fill="var(--art-sky-deep)" />
            )}
          </g>
        );
      })}
    </svg>
  );
}
