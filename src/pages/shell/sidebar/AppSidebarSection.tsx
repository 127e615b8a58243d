import { type ReactNode, useId } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSidebarSectionCollapseStatus } from './useSidebarSectionCollapseStatus';
import './AppSidebarSection.css';

interface AppSidebarSectionProps {
  /** Under which the user's settings know that it is collapsed. */
  name: string;
  title: string;
  /** After the title. */
  adornment?: ReactNode;
  /** At the heading's end while the rows are shown. */
  tools?: ReactNode;
  /** Takes the place of the tools while the rows are folded away. */
  count?: number;
  /** List items. */
  children?: ReactNode;
}

/** A heading that folds the rows below it away. */
export function AppSidebarSection({
  name,
  title,
  adornment,
  tools,
  count,
  children,
}: AppSidebarSectionProps) {
  const { formatNumber } = useI18n();
  const [isCollapsed, setIsCollapsed] = useSidebarSectionCollapseStatus(name);
  const headingId = useId();
  const listId = useId();
  return (
    <section className="AppSidebarSection" aria-labelledby={headingId}>
      <div className="AppSidebarSection__heading">
        <h2>
          <button
            id={headingId}
            type="button"
            className="AppSidebarSection__title u-cut"
            aria-expanded={!isCollapsed}
            aria-controls={listId}
            onClick={() => setIsCollapsed(!isCollapsed)}
          >
            {title}
          </button>
        </h2>
        {adornment}
        {isCollapsed ? (
          count !== undefined && <span className="AppSidebarSection__count">{formatNumber(count)}</span>
        ) : (
          <div className="AppSidebarSection__tools">{tools}</div>
        )}
      </div>
      <div className="AppSidebarSection__rows" data-collapsed={isCollapsed || undefined}>
        <ul id={listId}>{children}</ul>
      </div>
    </section>
  );
}
