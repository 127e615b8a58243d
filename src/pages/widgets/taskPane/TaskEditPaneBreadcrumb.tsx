import { ChevronRight, Lock } from 'lucide-react';
import { Link, useLocation } from 'react-router';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { getCategoryUrl } from '../../navigation/routes/urls';
import './TaskEditPaneBreadcrumb.css';

/** Links to the task's list. */
export function TaskEditPaneBreadcrumb({ categoryId }: { categoryId: string }) {
  const { search } = useLocation();
  const category = useSyncQueryModelById('category', categoryId);
  if (!category) return null;
  return (
    <Link className="TaskEditPaneBreadcrumb" to={getCategoryUrl(search, categoryId)} draggable={false}>
      <Lock className="u-small-icon" aria-hidden />
      <FormattedMessage id="_.sidebar.title.my-lists" />
      <ChevronRight className="TaskEditPaneBreadcrumb__step rtl-mirror-icon" aria-hidden />
      <span className="u-cut" dir="auto" data-private="lipsum">
        {category.name}
      </span>
    </Link>
  );
}
