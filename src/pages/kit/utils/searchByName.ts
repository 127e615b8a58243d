import { partition } from 'es-toolkit';
import { normalizeText } from './normalizeText';

/**
 * Returns the items whose name contains the query, ignoring case and accents. Those with a word that begins with it come
 * first, because Enter takes the first one: "si" means Simon rather than all assignees.
 */
export function searchByName<Item extends { readonly name: string | null }>(
  items: readonly Item[],
  query: string,
  getName: (item: Item) => string = ({ name }) => name ?? '',
): Item[] {
  const searched = normalizeText(query);
  const found = items.filter((item) => normalizeText(getName(item)).includes(searched));
  return partition(found, (item) => ` ${normalizeText(getName(item))}`.includes(` ${searched}`)).flat();
}
