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
import { useDebounceCallback } from '../../hooks/useDebounceCallback';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import { classNames } from '../../utils/classNames';
import { DropdownContext } from './DropdownContext';
import './DropdownMenuItem.css';

/** Milliseconds that the pointer has to rest on an item before its sub-menu opens, or another one closes. */
export const SELECT_DELAY = 150;

export interface DropdownMenuItemProps {
  ref?: Ref<HTMLDivElement> | undefined;
  /** Of the sub-menu that the item opens. */
  id?: string | undefined;
  onClick?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  /** Wins over `onClick`. */
  onClickNative?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  onMouseEnter?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  onMouseLeave?: ((event: MouseEvent<HTMLDivElement>) => void) | undefined;
  disabled?: boolean | undefined;
  /** A spinner in the accessory's place; clicks still count. */
  loading?: boolean | undefined;
  selected?: boolean | undefined;
  /** A line above the item. */
  withDivider?: boolean | undefined;
  withArrow?: boolean | undefined;
  /** Looks and acts as a button without a handler of its own. */
  isClickable?: boolean | undefined;
  icon?: ReactNode;
  /** At the end; wins over the arrow. */
  accessory?: ReactNode;
  scrollToItemOnSelect?: boolean | undefined;
  /** Stands in the item before its content. */
  sibling?: ReactNode;
  /** Of the content. */
  className?: string | undefined;
  itemClassName?: string | undefined;
  style?: CSSProperties | undefined;
  onKeyDown?: ((event: KeyboardEvent<HTMLDivElement>) => void) | undefined;
  /** For items that open something. */
  'aria-expanded'?: boolean | undefined;
  /** For items that are switched on and off. */
  'aria-pressed'?: boolean | undefined;
  children?: ReactNode;
}

function pressWithKey(event: KeyboardEvent<HTMLDivElement>): void {
  if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
  event.preventDefault();
  // What the menu was opened from would take the key too.
  event.stopPropagation();
  if (!event.repeat) event.currentTarget.click();
}

/** One row of a menu; it may hold controls of its own. */
export function DropdownMenuItem({
  ref,
  id,
  onClick,
  onClickNative,
  onMouseEnter,
  onMouseLeave,
  disabled = false,
  loading = false,
  selected = false,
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
  const select = useDebounceCallback(setSelectedId, SELECT_DELAY);
  const handler = disabled ? undefined : (onClickNative ?? onClick);
  const isButton = !!handler || isClickable;

  const arrow = withArrow && <ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />;
  const end = loading ? <LoadingSpinnerIcon /> : (accessory ?? arrow);

  const item = useRef<HTMLDivElement>(null);
  useImperativeHandle(ref, () => item.current as HTMLDivElement);
  useEffect(() => {
    if (selected && scrollToItemOnSelect)
      item.current?.scrollIntoView({ block: 'nearest', behavior: 'instant' });
  }, [selected, scrollToItemOnSelect]);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it has a role whenever it can be pressed.
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: and the states only then.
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
      tabIndex={isButton && !disabled ? 0 : undefined}
      aria-disabled={disabled || undefined}
      aria-busy={loading || undefined}
      aria-current={selected || undefined}
      aria-expanded={isExpanded}
      aria-pressed={isPressed}
      onClick={handler}
      onKeyDown={(event) => {
        onKeyDown?.(event);
        pressWithKey(event);
      }}
      onMouseEnter={(event) => {
        if (disabled) return;
        select(id ?? null);
        onMouseEnter?.(event);
      }}
      onMouseLeave={(event) => {
        select.cancel();
        if (!disabled) onMouseLeave?.(event);
      }}
    >
      {sibling}
      <div className={classNames('DropdownMenu__Item__content', className)}>
        {icon && <span className="DropdownMenu__Item__Icon">{icon}</span>}
        {selected && <Check className="DropdownMenu__Item__Check u-small-icon" aria-hidden />}
        <div className="DropdownMenu__Item__Label">{children}</div>
        {end && <span className="DropdownMenu__Item__Accessory">{end}</span>}
      </div>
    </div>
  );
}
