import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import type { CardEditPaneModalProps } from './CardEditPaneModal';

export const cardPaneModule = new LazyModule(() => import('./CardEditPaneModal'));

/** Shows the card pane in a dialog while `card` is set. The pane is loaded on first use. */
export function OpenedCardModal(props: CardEditPaneModalProps) {
  const modal = useLazyModule(cardPaneModule, !!props.card);
  return modal && <modal.CardEditPaneModal {...props} />;
}
