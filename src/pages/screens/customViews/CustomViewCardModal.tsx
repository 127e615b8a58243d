/*
 * Connects the card pane to the router: the card's ID and the state of its activity drawer come
 * from the route, and selecting or closing goes back through it, so nothing is stored here.
 */
import { useSyncCardById } from '../../data/cards/useSyncCardById';
import { useTaskRouter } from '../../navigation/routes/useTaskRouter';
import { OpenedCardModal } from '../../widgets/cardPane/OpenedCardModal';

/** Shows the card in the URL. */
export function CustomViewCardModal() {
  const { selectedTaskId, selectedTaskActivityId, selectTask, deselectTask } = useTaskRouter();
  const card = useSyncCardById(selectedTaskId);
  return (
    <OpenedCardModal
      card={card}
      analyticsSource="custom_view"
      selectedTaskActivityId={!!selectedTaskActivityId}
      toggleCardActivityDrawer={() => card && selectTask(card.id, !selectedTaskActivityId)}
      deselectCard={deselectTask}
    />
  );
}
