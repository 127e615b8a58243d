import type { Member } from '../../../model/records/Member';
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

/** Keeps the members whose e-mail address, or whose name from any word on, starts with the query. */
export function filterMembers<M extends Person>(members: readonly M[], query: string): M[] {
  const address = normalizeMemberQuery(query);
  const text = normalizeText(` ${address}`);
  return members.filter(
    ({ name, email }) =>
      email.toLowerCase().startsWith(address) || normalizeText(` ${name ?? ''}`).includes(text),
  );
}
