import { type ReactNode, useId } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { TourAnchor } from '../../widgets/onboardingTour/TOUR_SELECTORS';
import { useSidebarSectionCollapseStatus } from './useSidebarSectionCollapseStatus';
import './AppSidebarSection.css';

interface AppSidebarSectionProps {
  /** The key under which the collapsed state is saved in the user's settings. */
  name: string;
  title: string;
  /** Set when the title is the user's own text. */
  isTitlePrivate?: boolean;
  /** Rendered after the title. */
  adornment?: ReactNode;
  /** A menu button before the tools, which stays while the section is collapsed. */
  menu?: ReactNode;
  /** Buttons at the end of the heading, shown while the section is expanded. */
  tools?: ReactNode;
  /** Shown instead of the tools while the section is collapsed. */
  count?: number;
  tourAnchor?: TourAnchor | undefined;
  /** The rows, as `li` elements. */
  children?: ReactNode;
}

/** A group of rows that collapses when its heading is clicked. */
export function AppSidebarSection({
  name,
  title,
  isTitlePrivate = false,
  adornment,
  menu,
  tools,
  count,
  tourAnchor,
  children,
}: AppSidebarSectionProps) {
  const { formatNumber } = useI18n();
  const [isCollapsed, setIsCollapsed] = useSidebarSectionCollapseStatus(name);
  const headingId = useId();
  const listId = useId();
  return (
    <section className="AppSidebarSection" aria-labelledby={headingId} data-tour={tourAnchor}>
      <div className="AppSidebarSection__heading u-row">
        <h2>
          <button
            id={headingId}
            type="button"
            className="AppSidebarSection__title u-cut"
            dir="auto"
            data-private={isTitlePrivate ? 'lipsum' : undefined}
            aria-expanded={!isCollapsed}
            aria-controls={listId}
            onClick={() => setIsCollapsed(!isCollapsed)}
          >
            {title}
          </button>
        </h2>
        {adornment}
        <div className="AppSidebarSection__tools">
          {menu}
          {isCollapsed
            ? count !== undefined && <span className="AppSidebarSection__count">{formatNumber(count)}</span>
            : tools}
        </div>
      </div>
      <div className="AppSidebarSection__rows" data-collapsed={isCollapsed || undefined}>
        <ul id={listId}>{children}</ul>
      </div>
    </section>
  );
}
