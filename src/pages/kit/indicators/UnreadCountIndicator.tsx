/*
 * Renders a chat icon and, for positive counts, a number in the user's locale or a symbol.
 */
import { MessageCircle } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import './UnreadCountIndicator.css';

/**
 * Inclusive: 9 is still printed as a number, and 10 becomes "∞". Zero and negative counts leave
 * the bubble empty.
 */
const HIGHEST_COUNT = 9;

interface UnreadCountIndicatorProps {
  count?: number | undefined;
  size?: 'regular' | 'large' | undefined;
}

/** A speech bubble with the number of unread mentions. */
export function UnreadCountIndicator({ count = 0, size = 'regular' }: UnreadCountIndicatorProps) {
  const { formatNumber } = useI18n();
  return (
    <span className={classNames('UnreadCountIndicator', size === 'large' && 'UnreadCountIndicator--large')}>
      <MessageCircle className="UnreadCountIndicator__icon rtl-mirror-icon" aria-hidden />
      {count > 0 && (count > HIGHEST_COUNT ? '∞' : formatNumber(count))}
    </span>
  );
}
