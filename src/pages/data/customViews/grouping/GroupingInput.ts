import type { I18nFormats } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import type { CustomViewCardEntry, CustomViewMember } from '../CustomViewGroup';

/** What the texts of date columns depend on. */
export type DateTexts = Pick<I18nFormats, 'formatMessage' | 'locale' | 'momentParams'>;

export interface GroupingInput extends DateTexts {
  readonly customView: CustomViewRecord;
  /** The view's boards in the order in which they were chosen. */
  readonly boards: readonly BoardRecord[];
  /** The members of all the boards, by public user ID. */
  readonly members: ReadonlyMap<string, CustomViewMember>;
  /** The sections of each board, sorted by position. */
  readonly sections: ReadonlyMap<string, readonly SectionRecord[]>;
  /** The cards of each section. */
  readonly cards: ReadonlyMap<string, readonly CardRecord[]>;
  /** The ID of the column for cards without an assignee. */
  readonly unassignedParamName: string;
  readonly isoWeekStartDay: number;
  readonly now: number;
}

export function listCardEntries({
  boards,
  sections,
  cards,
}: Pick<GroupingInput, 'boards' | 'sections' | 'cards'>): CustomViewCardEntry[] {
  const entries: CustomViewCardEntry[] = [];
  for (const board of boards) {
    for (const section of sections.get(board.id) ?? []) {
      for (const card of cards.get(section.id) ?? []) entries.push({ id: card.id, board, section, card });
    }
  }
  return entries;
}

/** Sorts in ascending order. Computing a key parses a date, so each is computed only once. */
export function sortByKey<Item>(items: readonly Item[], getKey: (item: Item) => number): Item[] {
  return items
    .map((item) => ({ item, key: getKey(item) }))
    .sort((a, b) => a.key - b.key)
    .map(({ item }) => item);
}
