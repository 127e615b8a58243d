import { createContext } from 'react';
import type { GoogleContact } from './googleContacts';

export type ContactSearch = (query: string, signal: AbortSignal) => Promise<readonly GoogleContact[]>;

/** Searches the people to invite. Finds nobody outside a `GoogleContactsSearch`. */
export const ContactSearchContext = createContext<ContactSearch>(async () => []);
