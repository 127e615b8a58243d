/*
 * Shows a dropdown field as a select inside the common frame. The stored value is an option's ID.
 * It is looked up in the items for the name and colour to show, and the ID chosen in the menu goes
 * straight to the caller.
 */
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { TagItem } from '../../../kit/chips/TagItem';
import { SimpleSelect } from '../../../kit/selects/SimpleSelect';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldFrame, FieldLead } from './FieldFrame';

/** Stands for "no option", which `SimpleSelect` can't express. */
const NONE = '';

export function DropdownField({
  value,
  items = [],
  onChange,
  disabled = false,
  ...frame
}: FieldEditorProps<string>) {
  const { label, variant = 'pill' } = frame;
  // Undefined also for an ID that is not among the items. The field then doesn't count as empty,
  // but its value text is blank and the control is labelled with the field's name alone.
  const selected = items.find((item) => item.value === value);
  const isEmpty = value === null;
  return (
    <FieldFrame {...frame} disabled={disabled} isEmpty={isEmpty} color={selected?.color}>
      <SimpleSelect
        label={selected ? `${label} ${selected.label}` : label}
        triggerClassName="FieldFrame__control"
        disabled={disabled}
        opensWithArrowKeys={variant !== 'tableRow'}
        value={value ?? NONE}
        items={items.map(({ label: name, value: id, color }) => ({
          value: id,
          label: color ? <TagItem tag={{ name, color }} /> : <span dir="auto">{name}</span>,
        }))}
        onValueChange={onChange}
        renderValue={() => (
          <span className="FieldFrame__content">
            <FieldLead {...frame} type={CustomFieldType.Dropdown} isEmpty={isEmpty} />
            <span className="FieldFrame__value u-cut" dir="auto" data-private="lipsum">
              {selected?.label ?? (isEmpty && variant === 'pill' ? label : '')}
            </span>
          </span>
        )}
      />
    </FieldFrame>
  );
}
