/*
 * Draws the button that opens the filter menu, with a badge for the number of active filters. It
 * holds no state: the owner passes the open flag, the count and the click handler.
 */
import { ListFilter } from 'lucide-react';
import type { Ref } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { Badge } from '../../kit/indicators/Badge';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../kit/utils/classNames';
import './FilterTrigger.css';

/**
 * The ref is required and ends up on the button element itself.
 */
export interface FilterTriggerProps {
  ref: Ref<HTMLButtonElement>;
  isOpen: boolean;
  activeFiltersCount: number;
  onClick: () => void;
  tooltip: string;
  /** "icon" hides the label, for narrow toolbars. */
  theme?: 'label' | 'icon' | undefined;
}

function FilterTrigger({
  ref,
  isOpen,
  activeFiltersCount,
  onClick,
  tooltip,
  theme = 'label',
}: FilterTriggerProps) {
  const { formatMessage, formatNumber } = useI18n();
  const label = formatMessage('_.filters.label');
  // The tooltip is off while the menu is open. The count is part of the accessible name, so three
  // active filters read as the label followed by "(3)", also in the icon theme, where no label
  // text is shown.
  return (
    <TooltipSmallInfo text={tooltip} position="bottom" isActive={!isOpen}>
      <BareButton
        ref={ref}
        className={classNames(
          getButtonLook('plain'),
          'FilterTrigger',
          (isOpen || activeFiltersCount > 0) && 'FilterTrigger--isActive',
        )}
        aria-label={activeFiltersCount > 0 ? `${label} (${formatNumber(activeFiltersCount)})` : label}
        aria-expanded={isOpen}
        onClick={onClick}
      >
        <ListFilter aria-hidden />
        <span className="FilterTrigger__badge">
          <Badge count={activeFiltersCount} theme="avatarMini" isActive />
        </span>
        {theme === 'label' && label}
      </BareButton>
    </TooltipSmallInfo>
  );
}

/**
 * Returns an element instead of calling FilterTrigger directly, so its hooks belong to its own
 * component and not to the caller.
 */
export const defaultTrigger = (props: FilterTriggerProps) => <FilterTrigger {...props} />;
