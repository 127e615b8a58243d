/*
 * Shows which list a task belongs to, as a breadcrumb that leads there.
 */
import { Lock } from 'lucide-react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { getCategoryUrl } from '../../navigation/routes/urls';
import { PaneBreadcrumbs } from '../paneFields/PaneBreadcrumbs';

/** Links to the task's list. */
export function TaskEditPaneBreadcrumb({ categoryId }: { categoryId: string }) {
  const { formatMessage } = useI18n();
  // The link is built from the current query string as well as the list's ID.
  const { search } = useLocation();
  const category = useSyncQueryModelById('category', categoryId);
  // Without a matching list in the store there is no name to show, so the breadcrumb is left out.
  if (!category) return null;
  return (
    <PaneBreadcrumbs
      icon={<Lock className="u-small-icon" aria-hidden />}
      text={[formatMessage('_.sidebar.title.my-lists'), category.name]}
      link={getCategoryUrl(search, categoryId)}
    />
  );
}
