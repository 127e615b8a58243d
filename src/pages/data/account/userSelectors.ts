import { atom } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

export const userSelectors = {
  /** Null until the user's record has been synced. */
  currentUser: atom((get) => get(cacheTaxonomy.user.all).list[0] ?? null),
};
