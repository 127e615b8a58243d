import { Lock } from 'lucide-react';
import { type ComponentProps, type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { Link } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { isEllipsisActive } from '../../kit/utils/isEllipsisActive';
import { useSidebarDropdown } from './useSidebarDropdown';
import './AppSidebarListItem.css';

export interface AppSidebarListItemProps
  extends Omit<
    ComponentProps<'li'>,
    'title' | 'color' | 'children' | 'className' | 'onClick' | 'onPointerEnter' | 'onPointerLeave'
  > {
  /** Without a URL the row is a button instead of a link. */
  href?: string | undefined;
  title: string;
  icon: ReactNode;
  isActive: boolean;
  /** A count of 0 is not shown. */
  count?: number | undefined;
  /** A label colour that tints the icon and the title. */
  color?: string | null | undefined;
  /** Rendered after the title. */
  adornment?: ReactNode;
  /** Shows a lock after the title. */
  isPrivate?: boolean | undefined;
  isDimmed?: boolean | undefined;
  /** Moves the adornment from beside the title to the end of the row. */
  isWide?: boolean | undefined;
  shouldScrollIntoViewOnActive?: boolean | undefined;
  /** Menu items for a dropdown that opens beside the row on hover or from the keyboard. */
  tooltipContent?: ReactNode;
  onClick?: (() => void) | undefined;
}

export function AppSidebarListItem({
  href,
  title,
  icon,
  isActive,
  count = 0,
  color,
  adornment,
  isPrivate = false,
  isDimmed = false,
  isWide = false,
  shouldScrollIntoViewOnActive = false,
  tooltipContent,
  onClick,
  ...itemProps
}: AppSidebarListItemProps) {
  const { formatMessage, formatNumber } = useI18n();
  const control = useRef<HTMLAnchorElement & HTMLButtonElement>(null);
  const dropdown = useSidebarDropdown(control, tooltipContent);

  const text = useRef<HTMLSpanElement>(null);
  const [isTruncated, setIsTruncated] = useState(false);
  const measure = () => setIsTruncated(isEllipsisActive(text.current));

  useEffect(() => {
    // If a row moved under the pointer, the second half of a double click would open its neighbour.
    if (!isActive || !shouldScrollIntoViewOnActive || control.current?.matches(':hover')) return;
    const behavior = matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth';
    control.current?.scrollIntoView({ block: 'nearest', behavior });
  }, [isActive, shouldScrollIntoViewOnActive]);

  const controlProps = {
    ...dropdown?.controlProps,
    ref: control,
    className: 'AppSidebarListItem__control',
    style: color ? ({ '--label': color } as CSSProperties) : undefined,
    'data-label': color ? true : undefined,
    'data-dimmed': isDimmed || undefined,
    'data-wide': isWide || undefined,
    onPointerEnter: measure,
    onFocus: measure,
  };
  const content = (
    <>
      <span className="AppSidebarListItem__icon">{icon}</span>
      <TooltipSmallInfo as="span" className="AppSidebarListItem__title" text={title} isActive={isTruncated}>
        <span ref={text} className="u-cut" dir="auto" data-private="lipsum">
          {title}
        </span>
      </TooltipSmallInfo>
      {isPrivate && (
        <Lock
          className="AppSidebarListItem__lock u-small-icon"
          role="img"
          aria-label={formatMessage('_.private')}
        />
      )}
      {adornment && <span className="AppSidebarListItem__adornment">{adornment}</span>}
      {count > 0 && <span className="AppSidebarListItem__count">{formatNumber(count)}</span>}
    </>
  );

  return (
    <li {...itemProps} {...dropdown?.itemProps} className="AppSidebarListItem">
      {href === undefined ? (
        <button
          {...controlProps}
          type="button"
          aria-current={isActive || undefined}
          onClick={() => {
            dropdown?.openWithFocus();
            onClick?.();
          }}
        >
          {content}
        </button>
      ) : (
        <Link
          {...controlProps}
          to={href}
          aria-current={isActive ? 'page' : undefined}
          draggable={false}
          onClick={onClick}
        >
          {content}
        </Link>
      )}
      {dropdown?.element}
    </li>
  );
}
