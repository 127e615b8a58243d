import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { Switch } from '../../../kit/toggles/Switch';
import { classNames } from '../../../kit/utils/classNames';
import { EditCustomFieldNameInput } from './EditCustomFieldNameInput';
import './DraggableMenuItem.css';

interface DraggableMenuItemProps {
  name: string;
  isShown: boolean;
  /** The field of a custom field's column. */
  customField?: CustomFieldRecord | undefined;
  /** Whether the user may not change the field. Its column can still be shown, hidden and moved. */
  disabled: boolean;
  /** Whether the field is about to be deleted. */
  pending: boolean;
  onDelete?: (() => void) | undefined;
  /** Undefined if the user can't hide the column. */
  onToggle?: (() => void) | undefined;
}

/** A column of the table view. A click on the row shows or hides it. */
export function DraggableMenuItem({
  name,
  isShown,
  customField,
  disabled,
  pending,
  onDelete,
  onToggle,
}: DraggableMenuItemProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboard users operate the switch
    // biome-ignore lint/a11y/useKeyWithClickEvents: keyboard users operate the switch
    <div
      className={classNames('DraggableMenuItem', onToggle && 'DraggableMenuItem--clickable')}
      onClick={onToggle}
    >
      {customField ? (
        <EditCustomFieldNameInput
          customField={customField}
          disabled={disabled}
          pending={pending}
          onDelete={onDelete}
        />
      ) : (
        <span className="DraggableMenuItem__name u-cut">{name}</span>
      )}
      <Switch
        size="small"
        label={name}
        checked={isShown}
        disabled={!onToggle}
        onChange={onToggle}
        stopClickPropagation
      />
    </div>
  );
}
