import { useId } from 'react';

interface VelmoMarkProps {
  /** In pixels. */
  size?: number | undefined;
}

/** The logo without the product name. Screen readers skip it, so the caller must provide the name. */
export function VelmoMark({ size = 32 }: VelmoMarkProps) {
  const clipId = useId();
  return (
    <svg width={size} height={size} viewBox="0 0 32 32" aria-hidden="true">
      <clipPath id={clipId}>
        <circle cx="16" cy="16" r="15" />
      </clipPath>
      <g clipPath={`url(#${clipId})`}>
        <path fill="var(--art-sky)" d="M0 0h32v32H0z" />
        <circle cx="16" cy="13" r="7.2" fill="var(--color-day)" />
        <path fill="var(--color-act)" d="M0 7l16 16L32 7v25H0z" />
      </g>
    </svg>
  );
}
