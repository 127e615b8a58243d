import { type ComponentType, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { useAllMyTasksEntityType, useNextSevenDaysEntityType } from '../../../data/settings/userSettingsKeys';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncSpaceNames } from '../../../data/workspaces/useSyncSpaceNames';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { ViewLoader } from '../../../kit/placeholders/ViewLoader';
import { useRouterDeselectTask } from '../../../navigation/routes/navigationHooks';
import { useRouteParams } from '../../../navigation/routes/useRouteParams';
import { type EntityType, EntityTypeSwitch } from './EntityTypeSwitch';

const cardRoutesModule = new LazyModule(() => import('../cards/cardRoutes'));

const VIEWS = {
  allmytasks: {
    useSetting: useAllMyTasksEntityType,
    event: 'all_task_slider_tapped',
    cardRoute: 'AllMyTasksRouteCard',
  },
  next7days: {
    useSetting: useNextSevenDaysEntityType,
    event: 'next_7_days_slider_tapped',
    cardRoute: 'NextSevenDaysRouteCard',
  },
} as const;

export interface EntityRouteProps {
  /** Null for a user without a workspace. */
  entityTypeSwitch: ReactNode;
}

interface EntityTypeRouteProps {
  view: keyof typeof VIEWS;
  TaskRoute: ComponentType<EntityRouteProps>;
}

/** Shows a view's tasks or its cards, as the user has chosen. The code for cards is loaded on first use. */
export function EntityTypeRoute({ view, TaskRoute }: EntityTypeRouteProps) {
  const { useSetting, event, cardRoute } = VIEWS[view];
  const analytics = useAnalytics();
  const spaceNames = useSyncSpaceNames();
  const deselectTask = useRouterDeselectTask();
  const [setting, setSetting] = useSetting();
  const [chosenType, setChosenType] = useState<EntityType | null>(null);
  const openedType = useOpenedEntityType();
  const { selectedTaskId } = useRouteParams();
  // A reminder or a search result opens its task whatever the setting says, and the view then stays on it.
  const [linked, setLinked] = useState({ id: null as string | null, type: null as EntityType | null });
  if (selectedTaskId !== linked.id) setLinked({ id: selectedTaskId, type: openedType ?? linked.type });
  const type = spaceNames.size > 0 ? (linked.type ?? setting) : 'task';

  const cardRoutes = useLazyModule(cardRoutesModule, type === 'card');
  useResetFiltersOnChange(type);

  const choose = useStableCallback((chosen: EntityType) => {
    analytics?.track(event, { extra_str1: chosen === 'card' ? 'workspace' : 'lists' });
    if (selectedTaskId) deselectTask();
    setLinked({ id: selectedTaskId, type: null });
    setChosenType(chosen);
    setSetting(chosen);
  });
  const entityTypeSwitch = useMemo(
    () =>
      spaceNames.size > 0 ? (
        <EntityTypeSwitch
          spaceNames={spaceNames}
          value={type}
          takesFocus={chosenType === type}
          onChange={choose}
        />
      ) : null,
    [spaceNames, type, chosenType, choose],
  );

  // After a click on the switch, the tasks stay on screen until the cards' code has loaded.
  const Route = type === 'card' ? (cardRoutes?.[cardRoute] ?? (chosenType && TaskRoute)) : TaskRoute;
  return Route ? <Route entityTypeSwitch={entityTypeSwitch} /> : <ViewLoader />;
}

/** Returns whether the ID in the URL belongs to a task or to a card. */
function useOpenedEntityType(): EntityType | null {
  const { selectedTaskId: id } = useRouteParams();
  const { task, card } = useSyncContext().read();
  if (!id) return null;
  return task.has(id) ? 'task' : card.has(id) ? 'card' : null;
}

/** Tasks and cards keep their filters in the same query parameter, but can't use each other's. */
function useResetFiltersOnChange(type: EntityType): void {
  const { activeFiltersCount, reset } = useMulticolumnTasksFilter();
  const previous = useRef(type);
  useEffect(() => {
    if (previous.current !== type && activeFiltersCount > 0) reset();
    previous.current = type;
  }, [type, activeFiltersCount, reset]);
}
