import { Select } from '@base-ui/react/select';
import { Check, ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES } from '../overlays/OutsideEvents';
import { classNames } from '../utils/classNames';
import { ignoreDoubleClick } from '../utils/ignoreDoubleClick';
import './SimpleSelect.css';

export interface SimpleSelectProps<Value extends string | number> {
  /** The control's accessible name. */
  label: string;
  value: Value;
  onValueChange: (value: Value) => void;
  items: readonly { value: Value; label: ReactNode }[];
  triggerClassName?: string | undefined;
  contentClassname?: string | undefined;
  /** Renders the selected value in the trigger. Defaults to the item's label. */
  renderValue?: ((value: Value) => ReactNode) | undefined;
  disabled?: boolean | undefined;
  /** Set it to false where the arrow keys move the focus. Enter and Space always open the popup. */
  opensWithArrowKeys?: boolean | undefined;
}

/**
 * A select with a custom popup. Prefer `Select`; use this one when the trigger needs its own content or
 * style, or when the change handler must receive numbers instead of strings.
 */
export function SimpleSelect<Value extends string | number>({
  label,
  value,
  onValueChange,
  items,
  triggerClassName = 'SimpleSelect',
  contentClassname,
  renderValue,
  disabled = false,
  opensWithArrowKeys = true,
}: SimpleSelectProps<Value>) {
  return (
    <Select.Root
      items={items}
      value={value}
      onValueChange={(chosen) => chosen !== null && onValueChange(chosen)}
      // The second half of a double click on an option must not reach what was below the popup.
      onOpenChange={(isOpen) => !isOpen && ignoreDoubleClick()}
      disabled={disabled}
      modal={false}
    >
      <Select.Trigger
        className={triggerClassName}
        aria-label={label}
        onKeyDown={(event) => {
          if (!opensWithArrowKeys && event.key.startsWith('Arrow')) event.preventBaseUIHandler();
        }}
      >
        <Select.Value>{renderValue}</Select.Value>
        <ChevronDown className="u-small-icon" />
      </Select.Trigger>
      <Select.Portal>
        <Select.Backdrop
          className={classNames('SimpleSelect__backdrop', OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES)}
        />
        <Select.Positioner
          className={classNames('SimpleSelect__positioner', OUTSIDE_EVENT_ALWAYS_IGNORE_CLASSNAMES)}
          alignItemWithTrigger={false}
          align="start"
          sideOffset={4}
        >
          <Select.Popup className={classNames('SimpleSelect__content', contentClassname)} aria-label={label}>
            {items.map((item) => (
              <Select.Item key={item.value} className="SimpleSelect__item" value={item.value}>
                <Select.ItemText>{item.label}</Select.ItemText>
                <Select.ItemIndicator>
                  <Check className="u-small-icon" />
                </Select.ItemIndicator>
              </Select.Item>
            ))}
          </Select.Popup>
        </Select.Positioner>
      </Select.Portal>
    </Select.Root>
  );
}
