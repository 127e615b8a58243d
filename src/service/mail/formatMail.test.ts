/*
 * Passes one name as both subject and text, because line breaks vanish from the heading but stay,
 * indented, in the text.
 */
import { expect, test } from 'vitest';
import { formatMail } from './formatMail';

test("a name can't control the terminal or forge the heading of another e-mail", () => {
  const name = 'Team\u001b[2J\u202e\r\n✉ Mail';
  expect(formatMail({ to: 'bob@example.com', subject: name, text: name })).toBe(
    '\n✉ Mail to bob@example.com: Team[2J✉ Mail\n  Team[2J\n  ✉ Mail\n',
  );
});
