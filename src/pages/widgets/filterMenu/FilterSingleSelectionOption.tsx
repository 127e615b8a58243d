/*
 * Renders a menu row for an action or a single choice, with the check mark in the icon slot rather
 * than at the end.
 */
import { Check } from 'lucide-react';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import './FilterSingleSelectionOption.css';

/**
 * Without isSelected, the row has no check mark. The danger look is dropped while the row is
 * disabled, so it doesn't stand out when it can't be used.
 */
interface FilterSingleSelectionOptionProps {
  text: string;
  isSelected?: boolean | undefined;
  onToggle: () => void;
  disabled?: boolean | undefined;
  theme?: 'default' | 'danger' | undefined;
}

/** An action row in a side panel, such as "Clear". */
export function FilterSingleSelectionOption({
  text,
  isSelected = false,
  onToggle,
  disabled = false,
  theme = 'default',
}: FilterSingleSelectionOptionProps) {
  return (
    <DropdownMenuItem
      className={theme === 'danger' && !disabled ? 'FilterSingleSelectionOption--danger' : undefined}
      icon={isSelected && <Check className="u-small-icon" aria-hidden />}
      disabled={disabled}
      isClickable
      onClick={onToggle}
    >
      {text}
    </DropdownMenuItem>
  );
}
