/*
 * Renders event tiles of several widths in a real browser and checks that their times are never
 * cut through the middle of a line. The text is measured letter by letter, because what is visible
 * depends on the styles and fonts and not on the DOM alone.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { format } from 'date-fns';
import { afterEach, expect, test } from 'vitest';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { type CalendarItemActions, CalendarItemActionsContext } from './CalendarItemActions';
import { MyCalendarItemExternal } from './MyCalendarItemExternal';

// Several rows use the same summary, so a tile left over from an earlier row would make the search
// by name ambiguous.
afterEach(cleanup);

/** Half the height of a digit, in pixels. */
const HALF_DIGIT = 4;

/** Returns the lines of the text that the element shows, and how many letters it shows only in part. */
function readLines(element: Element) {
  const frame = element.getBoundingClientRect();
  const lines = new Map<number, string>();
  const range = document.createRange();
  // The whole time must be a single text node, which the tile ensures by rendering one template
  // string.
  const text = element.firstChild as Text;
  let cut = 0;
  for (let index = 0; index < text.length; index++) {
    range.setStart(text, index);
    range.setEnd(text, index + 1);
    const { left, top, height } = range.getBoundingClientRect();
    const middle = top + height / 2;
    // What doesn't fit can also flow into a column beside the element.
    if (middle - HALF_DIGIT >= frame.bottom || left >= frame.right) continue;
    // With the frame's bottom at 30 and a letter's middle at 28, the digit reaches from 24 to 32:
    // it is visible, but counted as cut. From a middle of 34 on, it is hidden and skipped above.
    if (middle + HALF_DIGIT > frame.bottom) cut++;
    lines.set(top, (lines.get(top) ?? '') + text.data[index]);
  }
  return { lines: [...lines.values()].map((line) => line.trim().replaceAll('\u00a0', ' ')), cut };
}

test.each([
  ['a whole day', 140, 21, 23.75, 'Watch the kiln', ['9:00PM – 11:45PM']],
  ['a third of a day', 62, 21, 23.75, 'Watch the kiln', ['9:00PM –', '11:45PM']],
  ['half a day, for an hour', 72, 10, 11, 'Watch the kiln', ['10:00AM –', '11:00AM']],
  ['half a day, with a title that fills it', 72, 10, 11.5, 'Watch the kiln cool down slowly', ['10:00AM –']],
  ['half a day, for less than an hour', 72, 10, 10.75, 'Watch the kiln', ['10:00AM']],
])(
  'an event that is as wide as %s shows its times in whole lines',
  async (_, width, from, to, summary, expected) => {
    // Fractions become minutes, so 23.75 is minute 1425, or 11:45PM.
    const atHour = (hours: number) => new Date(2027, 2, 10, 0, hours * 60).getTime();
    const item = {
      type: 'external',
      entity: { summary, editable: false },
      startDateTime: atHour(from),
      endDateTime: atHour(to),
      isAllDay: false,
    } as ExternalCalendarItem;
    // Rendering needs only these two functions; the others would be missing if the test clicked or
    // dragged.
    const actions = {
      formatTime: (time: number) => format(time, 'h:mma'),
      describeTime: () => '',
    } as Partial<CalendarItemActions> as CalendarItemActions;
    render(
      <I18nProvider {...englishLocaleData}>
        <CalendarItemActionsContext value={actions}>
          <MyCalendarItemExternal item={item} height="durationBased" style={{ inlineSize: width }} />
        </CalendarItemActionsContext>
      </I18nProvider>,
    );
    // Letter widths, and so the line breaks, can change when a font finishes loading.
    await document.fonts.ready;
    const time = screen
      .getByRole('button', { name: summary })
      .parentElement?.querySelector('time') as Element;
    expect(readLines(time)).toEqual({ lines: expected, cut: 0 });
  },
);
