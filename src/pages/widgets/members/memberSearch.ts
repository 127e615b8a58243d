import { uniq } from 'es-toolkit';
import type { Member } from '../../../model/records/Member';
import { isValidEmail } from '../../kit/fields/isValidEmail';
import { unwrapEmail } from '../../kit/fields/unwrapEmail';
import { normalizeText } from '../../kit/utils/normalizeText';

/** A member of a workspace or a board, whatever their level. */
export type Person = Member<unknown>;

export function getMemberName({ name, email }: Pick<Person, 'name' | 'email'>): string {
  return name || email;
}

/** `localeCompare` would create a new collator for each comparison, on each tile of a board. */
const collator = new Intl.Collator(undefined, { sensitivity: 'base' });

export function compareMemberNames(a: Person, b: Person): number {
  return collator.compare(getMemberName(a), getMemberName(b));
}

export function normalizeMemberQuery(query: string): string {
  return unwrapEmail(query).toLowerCase();
}

/** Returns the address in a query, or several that are separated as in a mail program. Any other text has none. */
export function readEmails(query: string): string[] {
  // A name can contain a comma, as in "Lee, Eve <eve@kiln.example>; Maas, Ilse <ilse@kiln.example>".
  const readings = [[query], query.split(';'), query.split(/[,;]/), query.split(/[\s,;]+/)];
  const emails = readings
    .map((parts) => parts.map(normalizeMemberQuery).filter(Boolean))
    .find((parts) => parts.length > 0 && parts.every(isValidEmail));
  return uniq(emails ?? []);
}

/** Keeps the members whose e-mail address, or whose name from any word on, starts with the query. */
export function filterMembers<M extends Person>(members: readonly M[], query: string): M[] {
  const address = normalizeMemberQuery(query);
  const text = normalizeText(` ${address}`);
  return members.filter(
    ({ name, email }) =>
      email.toLowerCase().startsWith(address) || normalizeText(` ${name ?? ''}`).includes(text),
  );
}
