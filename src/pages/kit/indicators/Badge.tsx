import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import './Badge.css';

export interface BadgeProps {
  count: number;
  /** By default, a count of 0 renders nothing. */
  showZero?: boolean | undefined;
  /** Shows "+3" instead of "3". */
  hasPlusSign?: boolean | undefined;
  theme?: 'default' | 'avatar' | 'avatarMini' | 'boardBadgeMini' | undefined;
  isActive?: boolean | undefined;
}

export function Badge({
  count,
  showZero = false,
  hasPlusSign = false,
  theme = 'default',
  isActive = false,
}: BadgeProps) {
  const { formatNumber } = useI18n();
  if (count === 0 && !showZero) return null;
  return (
    <span className={classNames('Badge', `Badge--${theme}Theme`, isActive && 'Badge--isActive')}>
      {formatNumber(count, hasPlusSign ? { signDisplay: 'always' } : undefined)}
    </span>
  );
}
