/*
 * Draws four decorative pictures of boards and cards as inline SVG, built from a few shared parts.
 * Picture sets up the canvas, Column and Card draw the pieces, and FollowPointer lets a layer
 * drift with the mouse. Coordinates are units of the viewBox, not pixels, and the colors come from
 * CSS variables that the surrounding styles must define. Later elements cover earlier ones, so
 * their order in the markup matters. Bars stand in for text, and the pictures are hidden from
 * screen readers.
 */
import { type ReactNode, useEffect, useRef } from 'react';

/** The viewBox of all pictures, in units. */
const SIZE = { width: 416, height: 420 };

/**
 * "slice" scales the drawing until it covers its box and cuts off the rest, centered. In a box of
 * 416 by 210 pixels the scale is 1, and 105 units are lost at the top and at the bottom.
 */
function Picture({ children }: { children: ReactNode }) {
  return (
    <svg viewBox={`0 0 ${SIZE.width} ${SIZE.height}`} preserveAspectRatio="xMidYMid slice" aria-hidden="true">
      {children}
    </svg>
  );
}

interface CardProps {
  /**
   * The top left corner of the card, in the coordinates of the surrounding group.
   */
  x: number;
  y: number;
  /** The width of the line that stands for the title. */
  title: number;
  /** The width of the tag. Without one the card is lower. */
  tag?: number;
  /**
   * Needs a tag as well: the dot reaches down to 62, which fits the height of 72 but not the 44 of
   * a card without a tag.
   */
  hasOwner?: boolean;
}

/**
 * The title starts at 38 of 136 units, so the widest one used here, 78, ends at 116. Callers stack
 * cards with a gap of 10: a card with a tag at 76 ends at 148, and the next one starts at 158.
 */
function Card({ x, y, title, tag, hasOwner = false }: CardProps) {
  return (
    <g transform={`translate(${x} ${y})`}>
      <rect width="136" height={tag ? 72 : 44} rx="10" fill="var(--art-paper)" />
      <circle cx="20" cy="22" r="8" fill="none" stroke="var(--art-line)" strokeWidth="2" />
      <rect x="38" y="18" width={title} height="8" rx="4" fill="var(--art-land-deep)" />
      {tag && <rect x="12" y="46" width={tag} height="12" rx="4" fill="var(--art-sky-deep)" />}
      {hasOwner && <circle cx="116" cy="52" r="10" fill="var(--art-sun)" />}
    </g>
  );
}

/**
 * Draws the background but does not move its children, which carry their own coordinates. A card
 * is centered if its x is 12 more than that of the column, since (160 - 136) / 2 = 12.
 */
function Column({ x, height, children }: { x: number; height: number; children: ReactNode }) {
  return (
    <>
      <rect x={x} y="36" width="160" height={height} rx="14" fill="var(--art-sky-deep)" opacity=".5" />
      {children}
    </>
  );
}

/**
 * Adds its own inset, so it takes the x of the column itself, unlike a card.
 */
const ColumnTitle = ({ x }: { x: number }) => (
  <rect x={x + 14} y="52" width="56" height="8" rx="4" fill="var(--art-line)" />
);

/** Moves its content a little against the pointer. The divisor is the number of pixels that move it by one. */
function FollowPointer({ divisor, children }: { divisor: number; children: ReactNode }) {
  const group = useRef<SVGGElement>(null);
  useEffect(() => {
    // Read only when the effect runs, so a change of the system setting does not stop a picture
    // that is already moving.
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    let start: MouseEvent | undefined;
    const follow = (event: MouseEvent) => {
      // The first event becomes the origin, so the content does not jump when the mouse first
      // moves. With a divisor of 10, a start at 500 and a pointer at 540, x is -4.
      start ??= event;
      const x = (start.clientX - event.clientX) / divisor;
      const y = (start.clientY - event.clientY) / divisor;
      // Writing the attribute directly avoids a render for each mouse event. The JSX below sets no
      // transform, so React does not overwrite it.
      group.current?.setAttribute('transform', `translate(${x} ${y})`);
    };
    // Listening on the document keeps the content moving while the pointer is outside the picture.
    document.addEventListener('mousemove', follow);
    return () => document.removeEventListener('mousemove', follow);
  }, [divisor]);
  return <g ref={group}>{children}</g>;
}

/** A sidebar with one board for each team, beside the open board. */
export function WorkspacePicture() {
  // The length sets the number of rows in the sidebar. With four, they start at 92, 138, 184 and
  // 230, and their bars shrink from 66 to 42. The first row is highlighted as the open board.
  const boards = ['var(--art-sun)', 'var(--art-sky-deep)', 'var(--art-line)', 'var(--art-sky-deep)'];
  // The panel is painted over its full width, and the board area then covers it from x = 182. The
  // group shifts the columns by 180, so the second one spans 374 to 534 and is cut off at 416.
  return (
    <Picture>
      <rect x="34" y="36" width="460" height="420" rx="14" fill="var(--art-paper)" />
      <rect x="50" y="60" width="72" height="10" rx="5" fill="var(--art-line)" />
      {boards.map((color, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the boards never move
        <g key={index} transform={`translate(46 ${92 + 46 * index})`}>
          {index === 0 && <rect width="120" height="36" rx="8" fill="var(--art-sky)" />}
          <rect x="10" y="10" width="16" height="16" rx="5" fill={color} />
          <rect x="36" y="14" width={66 - 8 * index} height="8" rx="4" fill="var(--art-land-deep)" />
        </g>
      ))}
      <path d="M182 36h312v420H182z" fill="var(--art-land)" />
      <g transform="translate(180 24)">
        <Column x={18} height={330}>
          <ColumnTitle x={18} />
          <Card x={30} y={76} title={70} tag={44} />
          <Card x={30} y={158} title={56} />
          <Card x={30} y={212} title={78} tag={30} hasOwner />
        </Column>
        <Column x={194} height={330}>
          <ColumnTitle x={194} />
          <Card x={206} y={76} title={60} />
        </Column>
      </g>
    </Picture>
  );
}

/** A wall of board thumbnails. */
export function TemplatesPicture() {
  // One row for each thumbnail, with the heights of its three bars before 36 is added. The
  // tallest, 42, becomes 78 and ends at 114, inside the thumbnail's 132.
  const bars = [
    [40, 26, 34],
    [22, 40, 30],
    [34, 34, 18],
    [28, 20, 42],
    [42, 30, 22],
    [24, 38, 32],
  ];
  // The remainder gives the column and the shift gives the row: index 3 lands at x = 216, y = 142.
  // Bars whose two indexes add up to 0 or 5 are highlighted, which makes four in all.
  return (
    <Picture>
      <FollowPointer divisor={45}>
        <g transform="rotate(-8 208 210)">
          {bars.map((heights, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the thumbnails never move
            <g key={index} transform={`translate(${24 + 192 * (index % 2)} ${-6 + 148 * (index >> 1)})`}>
              <rect width="176" height="132" rx="12" fill="var(--art-paper)" />
              <rect x="14" y="14" width="64" height="8" rx="4" fill="var(--art-line)" />
              {heights.map((height, column) => (
                <rect
                  // biome-ignore lint/suspicious/noArrayIndexKey: the columns never move
                  key={column}
                  x={14 + 52 * column}
                  y="36"
                  width="44"
                  height={height + 36}
                  rx="6"
                  fill={(index + column) % 5 === 0 ? 'var(--art-sun)' : 'var(--art-sky-deep)'}
                  opacity={(index + column) % 5 === 0 ? 1 : 0.6}
                />
              ))}
            </g>
          ))}
        </g>
      </FollowPointer>
    </Picture>
  );
}

/** A card on its way to the next column. */
export function DragAndDropPicture() {
  // The dashed outline has the size of a card with a tag and marks where the dragged card would
  // land. That card comes last so that it lies above both columns. Its rotation is inside
  // FollowPointer, so the drift still runs along the axes of the picture.
  return (
    <Picture>
      <Column x={34} height={330}>
        <ColumnTitle x={34} />
        <Card x={46} y={76} title={70} tag={44} />
        <Card x={46} y={158} title={56} />
        <Card x={46} y={212} title={78} tag={30} />
      </Column>
      <Column x={222} height={260}>
        <ColumnTitle x={222} />
        <Card x={234} y={76} title={64} />
        <rect
          x="234"
          y="130"
          width="136"
          height="72"
          rx="10"
          fill="none"
          stroke="var(--art-line)"
          strokeWidth="1.5"
          strokeDasharray="5 5"
        />
      </Column>
      <FollowPointer divisor={10}>
        <g transform="rotate(-5 280 190)">
          <Card x={196} y={146} title={62} tag={44} hasOwner />
        </g>
      </FollowPointer>
    </Picture>
  );
}

/** The cards of three people, side by side. */
export function PeopleViewPicture() {
  // Each person takes a row of 124 units, and each number is the title width of one card. Cards
  // start at 104, 252 and 400, so only 16 units of a third card lie within the picture.
  const people = [
    { color: 'var(--art-sun)', cards: [70, 48] },
    { color: 'var(--art-sky-deep)', cards: [56, 74, 40] },
    { color: 'var(--art-line)', cards: [62] },
  ];
  return (
    <Picture>
      {people.map(({ color, cards }, person) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the people never move
        <g key={person} transform={`translate(0 ${34 + 124 * person})`}>
          <circle cx="58" cy="36" r="20" fill={color} />
          <circle cx="58" cy="30" r="7" fill="var(--art-paper)" />
          <path d="M46 46a12 10 0 0 1 24 0z" fill="var(--art-paper)" />
          <rect x="34" y="68" width="48" height="8" rx="4" fill="var(--art-line)" />
          {cards.map((title, index) => (
            <Card
              // biome-ignore lint/suspicious/noArrayIndexKey: the cards never move
              key={index}
              x={104 + 148 * index}
              y={6}
              title={title}
              tag={index === 1 ? 30 : 44}
            />
          ))}
        </g>
      ))}
    </Picture>
  );
}
