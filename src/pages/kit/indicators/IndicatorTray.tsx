import { ChevronDown } from 'lucide-react';
import { Children, isValidElement, type ReactNode, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useContainerWidth } from '../layout/useContainerWidth';
import { Tooltip2 } from '../tooltips/Tooltip2';
import { classNames } from '../utils/classNames';
import './IndicatorTray.css';

/** Both values are in pixels. */
const COLUMN_GAP = 8;
const CHEVRON_WIDTH = 14;

interface IndicatorTrayItemProps {
  /** The item's width in pixels. The tray uses this value and never measures its items. */
  width?: number | undefined;
  children?: ReactNode;
}

interface IndicatorTrayProps {
  /** The tray's width in pixels, if it is known. Measuring many trays takes long. */
  width?: number | undefined;
  /** `IndicatorTray.Item` elements. */
  children?: ReactNode;
  /** Also used as the tray's width until it has been measured. */
  minWidth?: number | undefined;
  /** The width of the overflow button, in pixels. */
  remainderWidth?: number | undefined;
  remainderContent?: ((counts: { totalCount: number; hiddenCount: number }) => ReactNode) | undefined;
  onRemainderClick?: (() => void) | undefined;
  className?: string | undefined;
  btnClassName?: string | undefined;
}

/** Counts the leading items that fit. Every item except the last must leave space for the overflow button. */
export function countFittingItems(
  widths: readonly number[],
  availableWidth: number,
  remainderWidth: number,
): number {
  let remaining = availableWidth;
  for (const [index, width] of widths.entries()) {
    const needed = index === widths.length - 1 ? width : width + COLUMN_GAP + remainderWidth;
    if (remaining < needed) return index;
    remaining -= width + COLUMN_GAP;
  }
  return widths.length;
}

/** A row of small indicators. Items that don't fit are shown in a popover behind an overflow button. */
export function IndicatorTray({
  width,
  children,
  minWidth = CHEVRON_WIDTH,
  remainderWidth = CHEVRON_WIDTH,
  remainderContent = () => <ChevronDown className="u-small-icon" aria-hidden />,
  onRemainderClick,
  className,
  btnClassName,
}: IndicatorTrayProps) {
  const { formatMessage } = useI18n();
  const { containerWidth, ref } = useContainerWidth(minWidth, width);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const items = Children.toArray(children).filter((child) => isValidElement<IndicatorTrayItemProps>(child));
  const widths = items.map(({ props }) => props.width ?? CHEVRON_WIDTH);
  const shown = countFittingItems(widths, containerWidth, remainderWidth);
  return (
    <div ref={ref} className={classNames('IndicatorTray', className)} style={{ minInlineSize: minWidth }}>
      {items.slice(0, shown)}
      {shown < items.length && (
        <>
          <button
            ref={button}
            type="button"
            className={classNames('IndicatorTray__button', btnClassName)}
            aria-expanded={isOpen}
            onMouseEnter={() => setIsOpen(true)}
            onMouseLeave={() => setIsOpen(false)}
            onFocus={() => setIsOpen(true)}
            onBlur={() => setIsOpen(false)}
            onClick={onRemainderClick}
          >
            <span className="u-visually-hidden">{formatMessage('_.show')} </span>
            {remainderContent({ totalCount: items.length, hiddenCount: items.length - shown })}
          </button>
          <Tooltip2 from={button} isVisible={isOpen} position="bottom-start" persistOnMouseOver>
            <div className="IndicatorTray__rest">{items.slice(shown)}</div>
          </Tooltip2>
        </>
      )}
    </div>
  );
}

IndicatorTray.Item = function IndicatorTrayItem({ children }: IndicatorTrayItemProps) {
  return children;
};
