import { get } from 'es-toolkit/compat';

/** Returns the items that contain the query, ignoring case, at one of the paths (such as "owner.name"). */
export function stringSearch<Item>(
  query: string,
  items: Iterable<Item | null | undefined>,
  ...paths: string[]
): Item[] {
  const wanted = query.toLowerCase();
  return [...items].filter((item): item is Item & {} =>
    paths.some((path) => {
      const text: unknown = get(item, path, '');
      return typeof text === 'string' && text !== '' && text.toLowerCase().includes(wanted);
    }),
  );
}
