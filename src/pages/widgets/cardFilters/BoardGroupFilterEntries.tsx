/*
 * Builds two filter lists whose options are grouped by board, and leaves the chosen values and
 * their changes to the caller. `createGroups` walks the boards in the given order and asks a
 * callback for the options of each, first with the synced tags and then with the sections.
 * `bindListFilter` connects each list to its filter.
 */
import { upperFirst } from 'es-toolkit';
import { Columns3, Hash } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { FILTER_UNTAGGED_SEARCH_PARAM_NAME } from '../../data/filters/FilterState';
import { useSyncSections } from '../../data/sections/useSyncSections';
import { useSyncTagsByBoard } from '../../data/tags/useSyncTagsByBoard';
import { BoardEmoji } from '../boardIcon/BoardName';
import { FilterGroupList } from '../filterMenu/FilterGroupList';
import type { FilterOption } from '../filterMenu/FilterOptions';
import { bindListFilter, type CardFilterProps, createOption, createTagOption } from './cardFilterEntries';

interface BoardGroupFilterEntriesProps extends CardFilterProps {
  /** In display order. */
  boards: readonly BoardRecord[];
  /** The sections to offer, by board ID. By default, all sections of the boards. */
  sections?: ReadonlyMap<string, readonly SectionRecord[]> | undefined;
}

/** The tag and section filters of a view over several boards. Their options are grouped by board. */
export function BoardGroupFilterEntries({
  boards,
  sections: chosenSections,
  ...filter
}: BoardGroupFilterEntriesProps) {
  const { formatMessage } = useI18n();
  const { sections: allSections } = useSyncSections();
  // A map from the caller replaces the synced sections entirely, so a board that it lacks gets no
  // section group.
  const sections = chosenSections ?? allSections;
  const tags = useSyncTagsByBoard(boards.map(({ id }) => id));
  // If `getOptions` returns undefined, the board is dropped, because `flatMap` flattens the empty
  // array away. An empty array of options still makes a group, and so keeps the list enabled.
  const createGroups = (getOptions: (boardId: string) => FilterOption<string>[] | undefined) =>
    boards.flatMap((board) => {
      const options = getOptions(board.id);
      const startAdornment = <BoardEmoji key={board.id} board={board} />;
      return options ? { id: board.id, text: upperFirst(board.name), startAdornment, options } : [];
    });
  const tagGroups = createGroups((boardId) => {
    const boardTags = tags.get(boardId);
    // "Untagged" is a separate option for each board, so its ID carries the board's: for the board
    // `spring` it ends in `_spring`. It precedes the board's tags, and a board without an entry in
    // `tags` doesn't get it.
    const id = `${FILTER_UNTAGGED_SEARCH_PARAM_NAME}_${boardId}`;
    return (
      boardTags && [{ id, name: formatMessage('_.untagged'), color: null }, ...boardTags].map(createTagOption)
    );
  });
  const sectionGroups = createGroups((boardId) =>
    sections.get(boardId)?.map(({ id, name }) => createOption(id, name)),
  );
  return (
    <>
      <FilterGroupList
        {...bindListFilter('tags', filter)}
        text={formatMessage('_.tags.title')}
        startAdornment={<Hash aria-hidden />}
        disabled={tagGroups.length === 0}
        groups={tagGroups}
      />
      <FilterGroupList
        {...bindListFilter('sections', filter)}
        text={formatMessage('_.filters.boardsAndSections')}
        startAdornment={<Columns3 aria-hidden />}
        disabled={sectionGroups.length === 0}
        groups={sectionGroups}
      />
    </>
  );
}
