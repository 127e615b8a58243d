import { atom } from 'jotai';

/** How often the user has pressed the sync button. Screens that show other services' data read it again then. */
export const syncRequestCountAtom = atom(0);
