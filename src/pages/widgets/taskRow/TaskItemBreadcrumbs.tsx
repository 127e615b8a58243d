/*
 * Renders a link to the task's list for use inside a clickable card. It stops its click from
 * bubbling, so following the link does not also select the task. When `disabled`, the link is
 * `inert`, so clicks land on the card behind it.
 */
import { ChevronRight, Lock } from 'lucide-react';
import { Link, useLocation } from 'react-router';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { getCategoryUrl } from '../../navigation/routes/urls';
import './TaskItemBreadcrumbs.css';

interface TaskItemBreadcrumbsProps {
  category: CategoryRecord;
  /** Shows only the list's name. */
  isShort: boolean;
  /** While disabled, clicks go to the card instead of the link. */
  disabled: boolean;
  /**
   * Follows the row: -1 when the row is not the list's tab stop, `undefined` for the normal tab
   * order.
   */
  tabIndex: number | undefined;
}

/** Links from a task's card to its list. */
export function TaskItemBreadcrumbs({
  category: { id, name },
  isShort,
  disabled,
  tabIndex,
}: TaskItemBreadcrumbsProps) {
  // The current query string goes into the list's URL, which is therefore recomputed when the
  // location changes.
  const { search } = useLocation();
  return (
    <Link
      className="TaskItemBreadcrumbs"
      to={getCategoryUrl(search, id)}
      draggable={false}
      inert={disabled}
      tabIndex={tabIndex}
      onClick={(event) => event.stopPropagation()}
    >
      {!isShort && (
        <>
          <Lock className="TaskItemBreadcrumbs__icon" aria-hidden />
          <FormattedMessage id="_.sidebar.title.my-lists" />
          <ChevronRight className="TaskItemBreadcrumbs__icon rtl-mirror-icon" aria-hidden />
        </>
      )}
      <span className="u-cut" dir="auto" data-private="lipsum">
        {name}
      </span>
    </Link>
  );
}
