import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';

export type BoardTag = Pick<TeamsTagRecord, 'id' | 'name' | 'color'>;

export interface TagSelection {
  readonly selected: ReadonlySet<string>;
  /** When editing several cards, the tags that only some of them have. */
  readonly partial: ReadonlySet<string>;
}

function without(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return new Set([...ids].filter((other) => other !== id));
}

export function deselectTag({ selected, partial }: TagSelection, id: string): TagSelection {
  return { selected: without(selected, id), partial: without(partial, id) };
}

/** A partially selected tag becomes unselected first, so it takes two toggles to put it on every card. */
export function toggleTag(selection: TagSelection, id: string): TagSelection {
  const { selected, partial } = selection;
  if (selected.has(id) || partial.has(id)) return deselectTag(selection, id);
  return { selected: new Set(selected).add(id), partial };
}
