import { atom } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

export const userSelectors = {
  /** Null until the record has arrived. */
  currentUser: atom((get) => get(cacheTaxonomy.user.all).list[0] ?? null),
};
