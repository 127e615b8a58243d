import { atom } from 'jotai';

/** Whether the user has just deleted their account, which also signs them out. */
export const isAccountRemovedAtom = atom(false);
