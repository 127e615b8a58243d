/*
 * Provides the common frame for the entries of a card's status row, either as passive text or as a
 * button. Both share one base class, so they line up whether or not they can be clicked.
 */
import type { ComponentProps, ReactNode } from 'react';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import './CardIndicator.css';

/** An icon with an optional text in a card's status row. */
export function CardIndicator({ tooltip, children }: { tooltip?: ReactNode; children: ReactNode }) {
  if (!tooltip) return <span className="CardIndicator">{children}</span>;
  return (
    <TooltipSmallInfo as="span" className="CardIndicator" text={tooltip}>
      {children}
    </TooltipSmallInfo>
  );
}

interface CardIndicatorButtonProps extends ComponentProps<'button'> {
  tone?: 'overdue' | 'today' | 'unread' | undefined;
}

/** A clickable indicator. Its click doesn't open the card. */
export function CardIndicatorButton({ tone, className, ...props }: CardIndicatorButtonProps) {
  // The spread comes first so that a caller can't override `type`, and `className` is taken out of
  // it so that a caller's class adds to the base classes instead of replacing them.
  return (
    <button
      {...props}
      type="button"
      className={classNames(
        'CardIndicator',
        tone && `CardIndicator--${tone}`,
        CARD_CLICK_IGNORE_CLASSNAME,
        className,
      )}
    />
  );
}
