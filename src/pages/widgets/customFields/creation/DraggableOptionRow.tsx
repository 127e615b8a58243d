/*
 * Renders one row of a dropdown field's option list: a colour swatch that opens a picker, a name
 * field and a delete button. The row holds no copy of the option. Each edit goes to onChange as a
 * whole new option spread from the model, and shows only once the parent passes it back in. The
 * state kept here is whether the picker is open and whether the name was blank at the start.
 */
import { Palette, Trash2 } from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { DropdownOption } from '../../../data/customFields/dropdownOptions';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TextField } from '../../../kit/fields/TextField';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { classNames } from '../../../kit/utils/classNames';
import { TaskLabelsTooltipGrid } from '../../labels/TaskLabelsTooltipGrid';
import './DraggableOptionRow.css';

/**
 * Passed to PickerPopover as the offset from the swatch.
 */
const PICKER_OFFSET = 8;

interface DraggableOptionRowProps {
  model: DropdownOption;
  onChange: (option: DropdownOption) => void;
  onDelete: () => void;
}

/** The colour and the name of a dropdown option. A new option's name has the focus. */
export function DraggableOptionRow({ model, onChange, onDelete }: DraggableOptionRowProps) {
  const { formatMessage } = useI18n();
  const swatch = useRef<HTMLButtonElement>(null);
  const [isPicking, setIsPicking] = useState(false);
  // Fixed at mount, as there is no setter: after the first typed letter model.name is no longer
  // empty, but isNew stays true. A row that mounts with a name, such as a stored or pasted option,
  // doesn't ask for the focus.
  const [isNew] = useState(model.name === '');
  // An empty string counts as no colour, just like a missing one: the swatch then shows the
  // palette icon and gets no --label.
  const { color } = model;
  const label = formatMessage('_.customFields.dropdownOptionsModal.addOption');
  const colorLabel = formatMessage('TaskLabelsTooltipEditBody.labelColor.title');
  return (
    <div className="DraggableOptionRow">
      <button
        ref={swatch}
        type="button"
        className={classNames('DraggableOptionRow__swatch', color && 'DraggableOptionRow__swatch--filled')}
        style={color ? ({ '--label': color } as CSSProperties) : undefined}
        aria-label={colorLabel}
        aria-expanded={isPicking}
        onClick={() => setIsPicking(!isPicking)}
      >
        {/* An empty square beside a name would look like a checkbox. */}
        {!color && <Palette className="u-small-icon" aria-hidden />}
      </button>
      <PickerPopover
        from={swatch}
        isVisible={isPicking}
        offset={PICKER_OFFSET}
        label={colorLabel}
        onClose={() => setIsPicking(false)}
      >
        <div className="DraggableOptionRow__colors">
          <TaskLabelsTooltipGrid
            color={color ?? ''}
            onChange={(picked) => {
              // One pick ends the choice. The spread keeps the id, by which DropdownOptionsForm
              // finds the option to replace.
              setIsPicking(false);
              onChange({ ...model, color: picked });
            }}
          />
        </div>
      </PickerPopover>
      <TextField
        className="DraggableOptionRow__name"
        aria-label={label}
        placeholder={label}
        value={model.name}
        onChange={(name) => onChange({ ...model, name })}
        autoFocus={isNew}
        privateInSessionReplay
      />
      <IconButton aria-label={formatMessage('_.buttons.delete')} onClick={onDelete}>
        <Trash2 aria-hidden />
      </IconButton>
    </div>
  );
}
