/*
 * Ties the selection mode of a board view to its toolbar. The mode decides whether hidden cards
 * are deselected and when the toolbar's module is requested. The layer and the toolbar end the
 * mode through the same function.
 */
import type { BoardViewType } from '../../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncCardsMultiselection } from '../../../data/cardSelection/useSyncCardsMultiselection';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { BatchToolbarLayer } from '../../../widgets/viewLayout/BatchToolbarLayer';
import { HiddenCardsDeselector } from './HiddenCardsDeselector';

/**
 * Created once at module level, so that every mount of the layer uses the same module object.
 */
const toolbarModule = new LazyModule(() => import('./CardMultiselectionToolbar'));

/** Shows the toolbar for the selected cards while the selection mode is on. It is loaded on first use. */
export function CardSelectionLayer({ board, viewType }: { board: BoardRecord; viewType: BoardViewType }) {
  const { isMultiselection, setIsMultiselection } = useSyncCardsMultiselection(board.id, viewType);
  // The mode can be on before the module has arrived, so the toolbar is checked before it is
  // rendered.
  const toolbar = useLazyModule(toolbarModule, isMultiselection);
  const dismiss = () => setIsMultiselection(false);
  return (
    <>
      {isMultiselection && <HiddenCardsDeselector boardId={board.id} />}
      <BatchToolbarLayer isBatchMode={isMultiselection} onDismiss={dismiss}>
        {toolbar && <toolbar.CardMultiselectionToolbar board={board} onDismiss={dismiss} />}
      </BatchToolbarLayer>
    </>
  );
}
