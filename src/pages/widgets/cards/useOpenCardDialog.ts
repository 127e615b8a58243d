import { useSetAtom } from 'jotai';
import { useContext } from 'react';
import { LayerContext } from '../../kit/overlays/Portal';
import { type CardDialog, cardDialogAtom } from './cardDialogAtom';

/** Returns a function that opens a dialog for the card. When it closes, the focus returns to where it is now. */
export function useOpenCardDialog(cardId: string): (dialog: CardDialog) => void {
  const setRequest = useSetAtom(cardDialogAtom);
  const layer = useContext(LayerContext);
  return (dialog) => setRequest({ dialog, cardId, layer });
}
