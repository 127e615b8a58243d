/*
 * Draws one sidebar item for each label, which is a link and a drop target at once. The labels and
 * their task counts come from one hook, while the address tells which label is open. A drop
 * carries only the label's id, and what follows from it is decided by the drag code, not here.
 */
import { Hash } from 'lucide-react';
import { useLocation } from 'react-router';
import { useI18n } from '../../i18n/useI18n';
import { useSyncLabelsWithTasksCount } from '../data/hooks/useSyncLabelsWithTasksCount';
import { getLabelUrl } from '../shell/routes/urls';
import { useRouteParams } from '../shell/routes/useRouteParams';
import { getTaskDropTargetProps } from '../tasks/drag/taskDropTarget';
import { AppSidebarListItem } from './AppSidebarListItem';
import { AppSidebarSection } from './AppSidebarSection';

/** The user's labels, which people know as tags; a task dropped on one gets it. */
export function AppSidebarLabels() {
  const { formatMessage } = useI18n();
  const { search } = useLocation();
  const { selectedLabelId } = useRouteParams();
  // Counts are looked up by label id, so a label without an entry gets `undefined`, not 0.
  const { labels, labelsTasksCount } = useSyncLabelsWithTasksCount();
  return (
    <AppSidebarSection name="labels" title={formatMessage('_.sidebar.title.labels')} count={labels.length}>
      {labels.map(({ id, name, color }) => (
        <AppSidebarListItem
          key={id}
          {...getTaskDropTargetProps({ type: 'LABEL', labelId: id })}
          href={getLabelUrl(search, id)}
          title={name ?? ''}
          icon={<Hash className="u-small-icon" aria-hidden />}
          color={color}
          isActive={id === selectedLabelId}
          count={labelsTasksCount.get(id)}
        />
      ))}
    </AppSidebarSection>
  );
}
