import { expect, test } from 'vitest';
import { createEventPatchObject } from './uiToMicrosoftMapper';

const shown = 'Agenda\n'.padEnd(255, 'a');
const times = { startDateTime: 0, endDateTime: 3_600_000 };

test.each([
  [
    'a link added to a formatted body',
    { contentType: 'html', content: `<html><body><b>Agenda</b> and more</body></html>\r\n` },
    `${shown}\nJoin Zoom\nhttps://zoom.example/j/1?a=1&b=2`,
    '<html><body><b>Agenda</b> and more<br>Join Zoom<br>https://zoom.example/j/1?a=1&amp;b=2</body></html>\n',
  ],
  [
    'a link added to a long text',
    { contentType: 'text', content: `${shown} and more` },
    `${shown}\nJoin Zoom`,
    `${shown} and more\nJoin Zoom`,
  ],
  [
    'a corrected word in a long text',
    { contentType: 'text', content: `${shown} and more` },
    shown.replace('Agenda', 'Plan'),
    `${shown.replace('Agenda', 'Plan')} and more`,
  ],
  ['an emptied description', { contentType: 'text', content: `${shown} and more` }, '', ''],
] as const)('the body of an Outlook event after %s', (_, body, description, expected) => {
  const event = { body, bodyPreview: shown };
  expect(createEventPatchObject(event, { ...times, description }).body?.content).toBe(expected);
});
