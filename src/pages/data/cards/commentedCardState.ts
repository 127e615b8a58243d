import { atom } from 'jotai';

/** The ID of the card that the user has chosen to comment on, whose comment field takes the focus when it appears. */
export const commentedCardState = atom<string | null>(null);
