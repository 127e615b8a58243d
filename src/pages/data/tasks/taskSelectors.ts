import { atom } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { createChildrenFamily, createGroupedAtom } from '../store/groupedAtoms';

/** These selectors include sub-tasks. */
export const taskSelectors = {
  allAsMap: atom((get) => get(cacheTaxonomy.task.all).dictionary),
  byCategoryId: createChildrenFamily(createGroupedAtom(cacheTaxonomy.task.all, (task) => task.categoryId)),
};
