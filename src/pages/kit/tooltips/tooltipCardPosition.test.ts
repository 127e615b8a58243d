import { expect, test } from 'vitest';
import { getTooltipCardPosition, type TooltipCardDirection } from './tooltipCardPosition';

const WINDOW = { width: 1000, height: 800 };
const CARD = { width: 200, height: 300 };

test.each<[title: string, TooltipCardDirection, anchor: [x: number, y: number], expected: object]>([
  ['centred below', 'BOTTOM', [400, 100], { left: 350, top: 130 }],
  ['aligned to the start, below', 'BOTTOM_LEFT', [400, 100], { left: 400, top: 130 }],
  ['centred above', 'TOP', [400, 600], { left: 350, bottom: 210 }],
  ['above an anchor at the lower edge', 'TOP', [400, 780], { left: 350, bottom: 30 }],
  ['no room below', 'BOTTOM', [400, 700], { left: 350, top: 500 }],
  ['no room above', 'TOP', [400, 100], { left: 350, bottom: 500 }],
  ['at the right edge', 'BOTTOM_LEFT', [900, 100], { left: 790, top: 130 }],
  ['at the left edge', 'BOTTOM', [20, 100], { left: 10, top: 130 }],
])('%s', (_, direction, [x, y], expected) => {
  const anchor = { left: x, right: x + 100, top: y, bottom: y + 20 };
  const place = { anchor, card: CARD, window: WINDOW, direction, offset: 10 };
  expect(getTooltipCardPosition({ ...place, isRightToLeft: false })).toEqual(expected);
});

test('in RTL, BOTTOM_LEFT aligns the card with the right edge of the anchor', () => {
  const place = { card: CARD, window: WINDOW, direction: 'BOTTOM_LEFT', offset: 10 } as const;
  const anchor = { left: 400, right: 500, top: 100, bottom: 120 };
  expect(getTooltipCardPosition({ ...place, anchor, isRightToLeft: true })).toEqual({ left: 300, top: 130 });
});
