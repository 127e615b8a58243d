import { type ComponentProps, type CSSProperties, type ReactNode, useRef, useState } from 'react';
import { Link } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { isEllipsisActive } from '../../kit/utils/isEllipsisActive';
import './AppSidebarListItem.css';

interface AppSidebarListItemProps extends Omit<ComponentProps<'li'>, 'title' | 'color' | 'onClick'> {
  href: string;
  title: string;
  icon: ReactNode;
  isActive: boolean;
  /** 0 shows nothing. */
  count?: number | undefined;
  /** One of the label colours. */
  color?: string | null | undefined;
  /** After the title. */
  adornment?: ReactNode;
  onClick?: (() => void) | undefined;
}

/** A row of the sidebar: leads to a screen and tells what is open there. */
export function AppSidebarListItem({
  href,
  title,
  icon,
  isActive,
  count = 0,
  color,
  adornment,
  onClick,
  ...itemProps
}: AppSidebarListItemProps) {
  const { formatNumber } = useI18n();
  const text = useRef<HTMLSpanElement>(null);
  const [isCut, setIsCut] = useState(false);
  const measure = () => setIsCut(isEllipsisActive(text.current));
  return (
    <li {...itemProps} className="AppSidebarListItem">
      <Link
        to={href}
        className="AppSidebarListItem__link"
        aria-current={isActive ? 'page' : undefined}
        draggable={false}
        style={color ? ({ '--label': color } as CSSProperties) : undefined}
        data-label={color ? true : undefined}
        onClick={onClick}
        onPointerEnter={measure}
        onFocus={measure}
      >
        <span className="AppSidebarListItem__icon">{icon}</span>
        <TooltipSmallInfo as="span" className="AppSidebarListItem__title" text={title} isActive={isCut}>
          <span ref={text} className="u-cut" dir="auto" data-private="lipsum">
            {title}
          </span>
        </TooltipSmallInfo>
        {adornment}
        {count > 0 && <span className="AppSidebarListItem__count">{formatNumber(count)}</span>}
      </Link>
    </li>
  );
}
