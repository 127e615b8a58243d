/*
 * Checks that patching a description keeps what the form may not hold: the format of an HTML body,
 * and the text beyond the 255 characters of the preview.
 */
import { expect, test } from 'vitest';
import { readBodyText } from './bodyText';
import { createEventPatchObject } from './uiToMicrosoftMapper';

const times = { startDateTime: 0, endDateTime: 3_600_000 };
/**
 * Nine characters repeated 40 times make 360, so both descriptions run past the 255 characters
 * that the tests cut for `bodyPreview`.
 */
const rest = 'and more '.repeat(40);

const formatted = `<html><head><style>p { margin: 0 }</style></head><body>
<p><b>Agenda</b>&nbsp;for   today</p>
<p><br></p><p>Bring the <a href="https://kiln.example/1">glaze list</a>${rest}</p>
</body></html>`;
/**
 * The non-breaking space and the run of three spaces each read as one space, and the paragraph
 * with just a line break reads as the empty line.
 */
const formattedText = `Agenda for today\n\nBring the glaze list${rest}`;

test.each([
  ['a corrected word', 'Agenda', 'Plan', '<b>Plan</b>&nbsp;for today</p>'],
  ['an added line', 'today', 'today\nat <9>', 'for today<br>at &lt;9&gt;</p>'],
  ['a filled empty line', '\n\n', '\nHello\n', '<p>Hello<br></p>'],
  ['a removed beginning', 'Agenda for today\n\nBring', 'Bring', ' the <a href="https://kiln.example/1">'],
  ['a link at the end', rest, `${rest}\nJoin Zoom`, `${rest}<br>Join Zoom</p>`],
])('a formatted Outlook description keeps its format after %s', (_, before, after, expected) => {
  const event = {
    body: { contentType: 'html', content: formatted },
    bodyPreview: formattedText.slice(0, 255),
  } as const;
  expect(readBodyText(event.body)).toBe(formattedText);
  // A string pattern replaces its first match alone, so each case changes one place.
  const description = formattedText.replace(before, after);
  const { body } = createEventPatchObject(event, { ...times, description });
  expect(readBodyText(body)).toBe(description);
  expect(body?.content).toContain(expected);
});

const text = `Agenda\n${rest}`;
test.each([
  [
    'a link is added to the part that a list contains',
    `${text.slice(0, 255)}\nJoin Zoom`,
    `${text}\nJoin Zoom`,
  ],
  ['a word is corrected', text.replace('Agenda', 'Plan'), text.replace('Agenda', 'Plan')],
  ['nothing changes', text.slice(0, 255), text],
  ['it is emptied', '', ''],
])('a long Outlook description stays complete when %s', (_, description, expected) => {
  // The text has 7 + 360 = 367 characters, so the preview lacks the last 112.
  const event = { body: { contentType: 'text', content: text }, bodyPreview: text.slice(0, 255) } as const;
  expect(createEventPatchObject(event, { ...times, description }).body?.content).toBe(expected);
});
