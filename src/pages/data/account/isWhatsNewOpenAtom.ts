import { atom } from 'jotai';

/** Whether the drawer that describes the latest changes is open. */
export const isWhatsNewOpenAtom = atom(false);
