/*
 * Shows a percentage as a filled capsule with a native range input in it. The fill, the text and
 * the slider all derive from the same value, and nothing is held here: a change goes straight to
 * onChange, and the capsule moves once the new value comes back as a prop.
 */
import type { CSSProperties } from 'react';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { FIELD_FRAME_PROPS } from '../../../kit/focus/fieldFrame';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldLead } from './FieldFrame';
import './ProgressField.css';

/**
 * One press of an arrow key takes 40 to 45 or 35.
 */
const STEP = 5;

interface ProgressFieldProps extends Omit<FieldEditorProps<number>, 'variant' | 'items'> {
  className?: string | undefined;
}

/** A capsule that is filled up to the value and works as a slider. */
export function ProgressField({
  label,
  value,
  disabled = false,
  hasVisibleLabel = false,
  onChange,
  className,
}: ProgressFieldProps) {
  // An empty value looks the same as 0%. Moving the slider back to the start reports the number 0,
  // not null.
  const progress = value ?? 0;
  return (
    <div
      {...FIELD_FRAME_PROPS}
      className={classNames('ProgressField', CARD_CLICK_IGNORE_CLASSNAME, className)}
      style={{ '--ProgressField-value': `${progress}%` } as CSSProperties}
    >
      {hasVisibleLabel && (
        <FieldLead type={CustomFieldType.Progress} label={label} isEmpty={false} hasVisibleLabel />
      )}
      <span className="ProgressField__value">{progress}%</span>
      <input
        className="ProgressField__slider"
        type="range"
        min={0}
        max={100}
        step={STEP}
        value={progress}
        disabled={disabled}
        aria-label={label}
        aria-valuetext={`${progress}%`}
        onChange={({ target }) => onChange(target.valueAsNumber)}
        onKeyDown={(event) => {
          // The arrow keys must not also move the focus in the list around the field.
          if (event.key.startsWith('Arrow')) event.stopPropagation();
        }}
      />
    </div>
  );
}
