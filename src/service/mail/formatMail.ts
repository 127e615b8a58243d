import { toPrintableLines, withoutControlCharacters } from '../../base/withoutControlCharacters';
import type { Mail } from './Mailbox';

/** Formats an e-mail for the terminal. Every part of it can contain names that other people chose. */
export function formatMail({ to, subject, text }: Mail): string {
  const heading = withoutControlCharacters(`✉ Mail to ${to}: ${subject}`);
  return `\n${heading}\n${toPrintableLines(text).replace(/^/gm, '  ')}\n`;
}
