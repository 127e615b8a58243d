/*
 * Gathers the user's lists and the sections of their boards into one flat array of targets, each
 * of which carries its own import function. A caller can show the labels, find the target by its
 * value and hand it the titles, without knowing whether they become tasks or cards.
 */
import { useSpaceBoards } from '../../../data/boards/useSpaceBoards';
import { useSyncImportCards } from '../../../data/cards/useSyncImportCards';
import { canCategoryBeDefault } from '../../../data/categories/getDefaultCategory';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { useSyncDefaultCategoryId } from '../../../data/categories/useSyncDefaultCategoryId';
import { useSyncSections } from '../../../data/sections/useSyncSections';
import { useSyncImportTasks } from '../../../data/tasks/useSyncImportTasks';

/**
 * The value is the ID of a category or of a section, depending on the kind of target.
 */
export interface ImportTarget {
  readonly value: string;
  readonly label: string;
  readonly importTitles: (titles: readonly string[]) => void;
}

/** Returns where pasted tasks can go: the user's lists, the default one first, and the sections of boards. */
export function useImportTargets(): readonly ImportTarget[] {
  const { categories } = useSyncCategories();
  const defaultId = useSyncDefaultCategoryId();
  const spaces = useSpaceBoards();
  const { sections } = useSyncSections();
  const importTasks = useSyncImportTasks();
  const importCards = useSyncImportCards();
  // The filter returns a new array, so the sort doesn't reorder the synced categories. Only the
  // default list moves: with B as the default, A, B, C becomes B, A, C.
  const lists = categories
    .filter(canCategoryBeDefault)
    .sort((a, b) => Number(b.id === defaultId) - Number(a.id === defaultId))
    .map(
      ({ id, name }): ImportTarget => ({
        value: id,
        label: name ?? '',
        importTitles: (titles) => importTasks({ categoryId: id, titles }),
      }),
    );
  // A board without an entry in the sections map adds no targets. The label starts with the
  // board's name, because sections of different boards may share a name.
  const boardSections = spaces
    .flatMap(({ boards }) => boards)
    .flatMap((board) =>
      [...(sections.get(board.id) ?? [])].map(
        ({ id, name }): ImportTarget => ({
          value: id,
          label: `${board.name}: ${name}`,
          importTitles: (titles) =>
            importCards({ boardId: board.id, sectionId: id, cards: titles.map((title) => ({ title })) }),
        }),
      ),
    );
  return [...lists, ...boardSections];
}
