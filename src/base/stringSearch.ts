import { get } from 'es-toolkit/compat';

/** The items that hold the text at one of the paths, like "owner.name", in whatever case. */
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
