/*
 * Decides how custom views appear in the sidebar, depending on the user's workspaces and on how
 * many views exist. Without a suitable workspace nothing is rendered. Otherwise the rows show
 * either a direct link with a create button, or a single row whose dropdown lists the views. Both
 * layouts start creation through the same callback, and the dialog is rendered beside the rows, so
 * it doesn't depend on the dropdown staying open.
 */
import { ChevronRight, Columns3, Plus } from 'lucide-react';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../model/enums/WorkspaceTypeT';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCustomViews } from '../../data/customViews/useSyncCustomViews';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useRouterSelectCustomView } from '../../navigation/routes/navigationHooks';
import { getCustomViewUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { getCustomViewIcon } from '../../screens/customViews/customViewKinds';
import { AppSidebarListItem } from './AppSidebarListItem';
import './AppSidebarCustomViews.css';

/**
 * Kept at module level, so that renders share one instance instead of starting with a new,
 * unloaded one.
 */
const createModule = new LazyModule(
  () => import('../../screens/customViews/configure/AppSidebarCreateCustomViewModal'),
);

/** The rows of the user's custom views, which only cover the boards of workspaces other than families. */
export function AppSidebarCustomViews() {
  const spaces = useSyncSpaces();
  // With no workspaces, `some` returns false, so the rows stay hidden in that case too.
  const isOffered = [...spaces.values()].some(({ spaceType }) => spaceType !== WorkspaceTypeT.Family);
  return isOffered && <Rows />;
}

/**
 * The hooks for views, routing and the dialog live here rather than in the parent, so they run
 * only while custom views are offered.
 */
function Rows() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { search } = useLocation();
  const { selectedCustomViewId } = useRouteParams();
  const { sortedCustomViews } = useSyncCustomViews();
  const [isCreating, setIsCreating] = useState(false);
  const dialog = useLazyModule(createModule, isCreating);
  // Shared by the create row and the dropdown's last item, so both entry points are tracked alike.
  const startCreating = () => {
    analytics?.track('create_custom_view_tapped');
    setIsCreating(true);
  };
  // The number of remaining views picks the layout. With no views, `view` is undefined and only
  // the create row shows. With one, `others` is empty, so its link and the create row show. With
  // three, `others` has two entries, and one row with a dropdown replaces them.
  const [view, ...others] = sortedCustomViews;
  // Undefined when there is no view. The capital letter matters, because JSX treats a lowercase
  // name as an HTML element.
  const Icon = view && getCustomViewIcon(view);
  const createTitle = formatMessage('_.tasks.createCustomView');
  return (
    <>
      {others.length > 0 ? (
        <AppSidebarListItem
          isWide
          title={formatMessage('_.tasks.customViews')}
          icon={<Columns3 className="CustomViewIcon" aria-hidden />}
          adornment={<ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />}
          isActive={selectedCustomViewId !== null}
          tooltipContent={<AppSidebarCustomViewsDropdown createCustomView={startCreating} />}
        />
      ) : (
        <>
          {view && Icon && (
            <AppSidebarListItem
              href={getCustomViewUrl(search, view.id)}
              title={view.name}
              icon={<Icon className="CustomViewIcon" aria-hidden />}
              isActive={selectedCustomViewId === view.id}
            />
          )}
          <AppSidebarListItem
            isDimmed
            title={createTitle}
            icon={<Plus aria-hidden />}
            isActive={isCreating}
            onClick={startCreating}
          />
        </>
      )}
      {dialog && (
        <dialog.AppSidebarCreateCustomViewModal isVisible={isCreating} onClose={() => setIsCreating(false)} />
      )}
    </>
  );
}

/**
 * Lists the views in the same sorted order, including the first one that the parent split off. It
 * reads the views and the selected ID itself, so the parent only has to pass the create callback.
 */
function AppSidebarCustomViewsDropdown({ createCustomView }: { createCustomView: () => void }) {
  const { formatMessage } = useI18n();
  const { selectedCustomViewId } = useRouteParams();
  const { sortedCustomViews } = useSyncCustomViews();
  const openView = useRouterSelectCustomView();
  return (
    <>
      {sortedCustomViews.map((view) => {
        const Icon = getCustomViewIcon(view);
        return (
          <DropdownMenu.Item
            key={view.id}
            icon={<Icon aria-hidden />}
            selected={view.id === selectedCustomViewId}
            onClick={() => openView(view.id)}
          >
            <bdi data-private="lipsum">{view.name}</bdi>
          </DropdownMenu.Item>
        );
      })}
      <DropdownMenu.Item withDivider icon={<Plus aria-hidden />} onClick={createCustomView}>
        {formatMessage('_.tasks.createCustomView')}
      </DropdownMenu.Item>
    </>
  );
}
