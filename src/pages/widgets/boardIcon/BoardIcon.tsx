import type { SVGProps } from 'react';

/** The board symbol at 20 by 20 pixels, in the colour of the text. */
export function SvgBoardMiniicon(props: SVGProps<SVGSVGElement>) {
  return (
    <svg
      width={20}
      height={20}
      viewBox="0 0 20 20"
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      aria-hidden="true"
      {...props}
    >
      <path d="M5 4.5v8M10 4.5v5M15 4.5v11" />
    </svg>
  );
}

/** The board symbol at the size of the text. */
export function BoardIcon(props: SVGProps<SVGSVGElement>) {
  return <SvgBoardMiniicon width="1em" height="1em" {...props} />;
}
