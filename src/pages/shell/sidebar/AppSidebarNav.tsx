import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../kit/drag/scrollNearEdges';
import { ScrollView } from '../../kit/scroll/ScrollView';
import { useScrollViewObserver } from '../../kit/scroll/useScrollViewObserver';
import { AppSidebarCategories } from './AppSidebarCategories';
import { AppSidebarLabelCreate, AppSidebarLabels } from './AppSidebarLabels';
import { AppSidebarShortcuts } from './AppSidebarShortcuts';
import { AppSidebarSpaces } from './spaces/AppSidebarSpaces';
import { AppSidebarWorkspaceButton } from './spaces/AppSidebarWorkspaceButton';
import './AppSidebarNav.css';

export const AppSidebarNav = memo(function AppSidebarNav({ onListCreated }: { onListCreated: () => void }) {
  const { formatMessage } = useI18n();
  const { isScrolledToTop, isScrolledToBottom, props } = useScrollViewObserver();
  const spaces = useSyncSpaces();
  return (
    <nav
      className="AppSidebarNav"
      aria-label={formatMessage('_.lists.title')}
      data-scrolled={!isScrolledToTop || undefined}
    >
      <ScrollView {...props} containerClassName={SCROLLABLE_CONTAINER_CLASSNAME}>
        <AppSidebarShortcuts />
        <AppSidebarCategories onCreated={onListCreated} />
        {/* Members of a workspace use the tags of its boards instead. */}
        {spaces.size > 0 ? <AppSidebarSpaces spaces={spaces} /> : <AppSidebarLabels />}
      </ScrollView>
      {spaces.size === 0 && <AppSidebarWorkspaceButton hasTopShadow={!isScrolledToBottom} />}
      <AppSidebarLabelCreate />
    </nav>
  );
});
