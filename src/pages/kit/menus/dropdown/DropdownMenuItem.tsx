import { Check, ChevronRight } from 'lucide-react';
import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
  useContext,
  useEffect,
  useImperativeHandle,
  useRef,
} from 'react';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import { TooltipSmallInfo } from '../../tooltips/TooltipSmallInfo';
import { classNames } from '../../utils/classNames';
import { DropdownContext } from './DropdownContext';
import { useItemHover } from './useItemHover';
import './DropdownMenuItem.css';

const REASON_DELAY = 100;

export interface DropdownMenuItemProps {
  ref?: Ref<HTMLDivElement> | undefined;
  /** The ID of the sub-menu that the item opens. */
  id?: string | undefined;
  onClick?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  /** Takes precedence over `onClick`. */
  onClickNative?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  onMouseEnter?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  onMouseLeave?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  disabled?: boolean | undefined;
  /** Says why the item is disabled, once it is hovered or focused. */
  disabledReason?: string | undefined;
  /** Replaces the accessory with a spinner. The item stays clickable. */
  loading?: boolean | undefined;
  /** Set on items that can be chosen. False reserves the space of the check mark, so that it moves no label. */
  selected?: boolean | undefined;
  /** Adds a divider above the item. */
  withDivider?: boolean | undefined;
  withArrow?: boolean | undefined;
  /** Gives the item a button's style, role and tab stop even without a click handler. */
  isClickable?: boolean | undefined;
  icon?: ReactNode;
  /** Rendered at the end of the item, instead of the arrow. */
  accessory?: ReactNode;
  scrollToItemOnSelect?: boolean | undefined;
  /** Rendered inside the item, before the content element. */
  sibling?: ReactNode;
  /** Applied to the content element. */
  className?: string | undefined;
  itemClassName?: string | undefined;
  style?: CSSProperties | undefined;
  onKeyDown?: ((event: KeyboardEvent<HTMLDivElement>) => void) | undefined;
  /** Set on items that open a sub-menu or panel. */
  'aria-expanded'?: boolean | undefined;
  /** Set on items that toggle a setting. */
  'aria-pressed'?: boolean | undefined;
  children?: ReactNode;
}

function clickOnEnterOrSpace(event: KeyboardEvent<HTMLDivElement>): void {
  if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
  event.preventDefault();
  // Otherwise the component that opened the menu would also handle the key.
  event.stopPropagation();
  if (!event.repeat) event.currentTarget.click();
}

/** One row of a menu. It may contain its own controls. */
export function DropdownMenuItem({
  ref,
  id,
  onClick,
  onClickNative,
  onMouseEnter,
  onMouseLeave,
  disabled = false,
  disabledReason,
  loading = false,
  selected,
  withDivider = false,
  withArrow = false,
  isClickable = false,
  icon,
  accessory,
  scrollToItemOnSelect = false,
  sibling,
  className,
  itemClassName,
  style,
  onKeyDown,
  'aria-expanded': isExpanded,
  'aria-pressed': isPressed,
  children,
}: DropdownMenuItemProps) {
  const { setSelectedId } = useContext(DropdownContext);
  const hover = useItemHover(() => setSelectedId(id ?? null));
  const handler = disabled ? undefined : (onClickNative ?? onClick);
  const isButton = !!handler || isClickable;
  const reason = disabled ? disabledReason : undefined;

  const arrow = withArrow && <ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />;
  const end = loading ? <LoadingSpinnerIcon /> : (accessory ?? arrow);

  const item = useRef<HTMLDivElement>(null);
  useImperativeHandle(ref, () => item.current as HTMLDivElement);
  useEffect(() => {
    if (selected && scrollToItemOnSelect)
      item.current?.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  }, [selected, scrollToItemOnSelect]);

  const row = (
    // biome-ignore lint/a11y/noStaticElementInteractions: the item has a role whenever it is clickable
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: the states are only set on clickable items
    <div
      ref={item}
      className={classNames(
        'DropdownMenu__Item',
        itemClassName,
        (disabled || loading) && 'DropdownMenu__Item--disabled',
        isButton && 'DropdownMenu__Item--clickable',
        selected && 'DropdownMenu__Item--selected',
        withDivider && 'DropdownMenu__Item--withDivider',
      )}
      style={style}
      role={isButton ? 'button' : undefined}
      // An item that disables itself keeps the focus, so that the arrow keys go on working.
      // One with a reason can be focused, so that the keyboard and screen readers reach the reason.
      tabIndex={disabled && !reason ? -1 : isButton ? 0 : undefined}
      aria-disabled={disabled || undefined}
      aria-description={reason}
      aria-busy={loading || undefined}
      aria-current={selected || undefined}
      aria-expanded={isExpanded}
      aria-pressed={isPressed}
      onClick={handler}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        clickOnEnterOrSpace(event);
      }}
      onMouseEnter={(event) => {
        if (disabled) return;
        hover.start(event);
        onMouseEnter?.(event);
      }}
      onMouseLeave={(event) => {
        hover.cancel();
        if (!disabled) onMouseLeave?.(event);
      }}
    >
      {sibling}
      <div className={classNames('DropdownMenu__Item__content', className)}>
        {icon && <span className="DropdownMenu__Item__Icon">{icon}</span>}
        {selected && <Check className="DropdownMenu__Item__Check u-small-icon" aria-hidden />}
        {selected === false && !icon && <span className="DropdownMenu__Item__Check" />}
        <div className="DropdownMenu__Item__Label">{children}</div>
        {end && <span className="DropdownMenu__Item__Accessory">{end}</span>}
      </div>
    </div>
  );
  if (!disabledReason) return row;
  return (
    <TooltipSmallInfo text={reason} delay={REASON_DELAY}>
      {row}
    </TooltipSmallInfo>
  );
}
