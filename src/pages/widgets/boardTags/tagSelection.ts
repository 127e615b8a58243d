import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import type { IdSelection } from '../../data/updates/IdSelection';

export type BoardTag = Pick<TeamsTagRecord, 'id' | 'name' | 'color'> &
  Partial<Pick<TeamsTagRecord, 'nameUpdateTime'>>;

function without(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return new Set([...ids].filter((other) => other !== id));
}

export function deselectTag({ selected, partial }: IdSelection, id: string): IdSelection {
  return { selected: without(selected, id), partial: without(partial, id) };
}

/** A partially selected tag becomes unselected first, so it takes two toggles to put it on every card. */
export function toggleTag(selection: IdSelection, id: string): IdSelection {
  const { selected, partial } = selection;
  if (selected.has(id) || partial.has(id)) return deselectTag(selection, id);
  return { selected: new Set(selected).add(id), partial };
}
