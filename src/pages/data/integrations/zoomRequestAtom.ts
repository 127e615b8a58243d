import { atom } from 'jotai';

/** Asks to connect a Zoom account: with the code of a link, or without one to let the user sign in to Zoom. */
export const zoomRequestAtom = atom<{ readonly code?: string } | null>(null);
