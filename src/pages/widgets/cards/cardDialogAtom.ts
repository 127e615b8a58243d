import { atom } from 'jotai';
import type { RefObject } from 'react';
import { LazyModule } from '../../kit/hooks/LazyModule';

export type CardDialog = 'dates' | 'assign' | 'tags' | 'archive';

export interface CardDialogRequest {
  readonly dialog: CardDialog;
  readonly cardId: string;
  /** The `LayerContext` of the card's tile. */
  readonly layer: RefObject<HTMLElement | null> | null;
}

/**
 * The dialog that a card's tile has opened. `AppCardDialogs` shows it, because the tile is unmounted as soon as somebody
 * moves the card to another section.
 */
export const cardDialogAtom = atom<CardDialogRequest | null>(null);
export const cardDialogsModule = new LazyModule(() => import('./CardDialogs'));
