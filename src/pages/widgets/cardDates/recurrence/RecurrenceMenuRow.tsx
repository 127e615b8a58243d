/*
 * Renders one labelled row whose button shows the current value and opens a menu of items supplied
 * by the caller. The generated ID ties the row's label to the button, and `renderItems` receives
 * the menu's close function, so that an item can dismiss the menu once it has been chosen.
 */
import { type ReactNode, type Ref, useId } from 'react';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { SelectButton } from '../../../kit/selects/SelectButton';
import { RecurrenceRow } from './RecurrenceRow';

interface RecurrenceMenuRowProps {
  label: string;
  value: string;
  renderItems: (close: () => void) => ReactNode;
  ref?: Ref<HTMLButtonElement> | undefined;
}

/** A row of the repeat rule editor whose value is chosen from a menu. */
export function RecurrenceMenuRow({ label, value, renderItems, ref }: RecurrenceMenuRowProps) {
  const id = useId();
  const menu = useContextMenu({ enabled: false, position: 'top-end' });
  return (
    <RecurrenceRow label={label} htmlFor={id}>
      <SelectButton
        ref={ref}
        id={id}
        value={value}
        active={menu.isOpen}
        aria-label={`${label}: ${value}`}
        aria-expanded={menu.isOpen}
        onClick={menu.open}
      />
      {menu.renderMenu(renderItems(menu.close))}
    </RecurrenceRow>
  );
}
