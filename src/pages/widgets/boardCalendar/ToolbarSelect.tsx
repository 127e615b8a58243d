/*
 * Wraps the general select and supplies its `renderValue`, which looks the chosen value up in
 * `items` to print its label after the select's own.
 */
import { SimpleSelect, type SimpleSelectProps } from '../../kit/selects/SimpleSelect';
import './ToolbarSelect.css';

/** A select that shows its label before the chosen value. */
export function ToolbarSelect<Value extends string>(props: Omit<SimpleSelectProps<Value>, 'renderValue'>) {
  // `renderValue` comes after the spread so that it wins. A value that matches no item shows the
  // select's label alone.
  return (
    <SimpleSelect
      {...props}
      renderValue={(value) => (
        <span className="ToolbarSelect">
          <span className="ToolbarSelect__label">{props.label}</span>
          {props.items.find((item) => item.value === value)?.label}
        </span>
      )}
    />
  );
}
