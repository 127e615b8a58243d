/*
 * Draws one option of a filter list as a clickable menu row. The icon slot holds the option's own
 * adornment and the accessory slot holds the check mark.
 */
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import type { FilterEntryProps } from './FilterRootOption';
import './FilterMultiSelectionOption.css';

/**
 * The inherited text is a plain string; it is omitted first because an interface can't widen an
 * inherited property to ReactNode.
 */
interface FilterMultiSelectionOptionProps extends Omit<FilterEntryProps, 'text'> {
  text: ReactNode;
  isSelected: boolean;
  onToggle: () => void;
}

/** An option row that shows a check mark while selected. */
export function FilterMultiSelectionOption({
  text,
  startAdornment,
  isSelected,
  onToggle,
  disabled,
}: FilterMultiSelectionOptionProps) {
  // The check mark element is present in both states; in this markup only aria-pressed tells them
  // apart.
  return (
    <DropdownMenuItem
      itemClassName="FilterMultiSelectionOption"
      icon={startAdornment}
      accessory={<Check className="FilterMultiSelectionOption__check u-small-icon" aria-hidden />}
      aria-pressed={isSelected}
      disabled={disabled}
      isClickable
      onClick={onToggle}
    >
      <div className="u-cut" dir="auto" data-private="lipsum">
        {text}
      </div>
    </DropdownMenuItem>
  );
}
