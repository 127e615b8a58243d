import { atom } from 'jotai';

/** How often the user has pressed the sync button. Screens that show what isn't in the store read it again then. */
export const syncRequestCountAtom = atom(0);
