import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncSpaces } from '../../data/workspaces/useSyncSpaces';
import { ScrollView } from '../../kit/scroll/ScrollView';
import { useScrollViewObserver } from '../../kit/scroll/useScrollViewObserver';
import { AppSidebarCategories } from './AppSidebarCategories';
import { AppSidebarLabels } from './AppSidebarLabels';
import { AppSidebarShortcuts } from './AppSidebarShortcuts';
import './AppSidebarNav.css';

export const AppSidebarNav = memo(function AppSidebarNav() {
  const { formatMessage } = useI18n();
  const { isScrolledToTop, props } = useScrollViewObserver();
  const hasSpaces = useSyncSpaces().size > 0;
  return (
    <nav
      className="AppSidebarNav"
      aria-label={formatMessage('_.lists.title')}
      data-scrolled={!isScrolledToTop || undefined}
    >
      <ScrollView {...props}>
        <AppSidebarShortcuts />
        <AppSidebarCategories />
        {/* Members of a workspace use the tags of its boards instead. */}
        {!hasSpaces && <AppSidebarLabels />}
      </ScrollView>
    </nav>
  );
});
