import { Check } from 'lucide-react';
import { DropdownMenuItem, type DropdownMenuItemProps } from '../../kit/menus/dropdown/DropdownMenuItem';
import './PickerRow.css';

interface PickerRowProps
  extends Pick<DropdownMenuItemProps, 'icon' | 'accessory' | 'selected' | 'disabled' | 'onClick'> {
  name: string | null;
}

/** A list, board, section or workspace in a picker. The selected row shows a check mark. */
export function PickerRow({ name, selected, accessory, ...itemProps }: PickerRowProps) {
  return (
    <DropdownMenuItem
      {...itemProps}
      selected={selected}
      scrollToItemOnSelect
      isClickable={!!itemProps.onClick}
      accessory={selected ? <Check className="PickerRow__check u-small-icon" aria-hidden /> : accessory}
    >
      <div className="u-cut" dir="auto" data-private="lipsum">
        {name}
      </div>
    </DropdownMenuItem>
  );
}
