import { z } from 'zod';
import { id } from '../kinds/RecordKind';
import type { Edition } from '../storage/Edition';

const ids = z.array(id).min(1);
/** Not validated as IDs, because invited users without an account are identified by their e-mail address. */
const userIds = z.array(z.string()).min(1);

export const Trigger = z.discriminatedUnion('type', [
  z.object({ type: z.enum(['card_created', 'card_checked']), filterConfig: z.object({}) }),
  z.object({ type: z.literal('card_moved_sections'), filterConfig: z.object({ sectionId: ids }) }),
  z.object({ type: z.literal('card_tag_added'), filterConfig: z.object({ tagId: ids }) }),
  z.object({ type: z.literal('card_owner_added'), filterConfig: z.object({ owner: userIds }) }),
]);
export type Trigger = z.output<typeof Trigger>;

export const Action = z.discriminatedUnion('type', [
  z.object({ type: z.literal('move_section'), sectionId: id }),
  z.object({ type: z.enum(['add_owners', 'remove_owners']), owners: userIds }),
  z.object({ type: z.enum(['add_tags', 'remove_tags']), tags: ids }),
  z.object({
    type: z.literal('add_due_date'),
    dueInterval: z.enum([
      'same_day',
      'next_day',
      'in_2_days',
      'following_week',
      'in_2_weeks',
      'following_month',
    ]),
  }),
  z.object({ type: z.enum(['remove_all_owners', 'remove_all_tags', 'remove_due_date', 'check']) }),
]);
export type Action = z.output<typeof Action>;

export interface Automation extends Edition {
  readonly id: string;
  readonly creationDate: number;
  /** The user who last saved the automation. */
  readonly publicUserId: string;
  readonly trigger: Trigger;
  readonly actions: readonly Action[];
  /** The names of the referenced sections, tags and users at the time of saving, by ID. */
  readonly names: Readonly<Record<string, string>>;
}

const REFERENCES = ['sectionId', 'tagId', 'owner', 'owners', 'tags'];

/** Returns a copy of a trigger's filter or of an action with every referenced ID replaced by `change(id)`. */
export function mapIds(value: object, change: (id: string) => unknown): object {
  const entries = Object.entries(value).map(([name, content]) => {
    if (!REFERENCES.includes(name)) return [name, content];
    return [name, Array.isArray(content) ? content.map(change) : change(content)];
  });
  return Object.fromEntries(entries);
}

/** Returns the IDs of the sections, tags and users that a trigger's filter or an action references. */
export function findIds(value: object): string[] {
  const found: string[] = [];
  mapIds(value, (id) => found.push(id));
  return found;
}
