/*
 * Derives the default list from the cached lists and recomputes it when they change.
 */
import { atom } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { getDefaultCategory } from './getDefaultCategory';

export const categoryState = {
  defaultCategory: atom((get) => getDefaultCategory(get(cacheTaxonomy.category.all).dictionary)),
};
