/*
 * Draws the editors that are typed into directly, without a popover. The caller owns the text and
 * its handlers. This component adds the frame, the icon and name, the look of invalid text, and a
 * tooltip for text that is cut off.
 */
import type { ComponentProps } from 'react';
import { DynamicTextField } from '../../../kit/fields/DynamicTextField';
import { classNames } from '../../../kit/utils/classNames';
import { EllipsisToolTip } from './EllipsisToolTip';
import { FieldFrame, type FieldFrameProps, FieldLead } from './FieldFrame';

interface FieldInputProps extends Omit<FieldFrameProps, 'children'> {
  /**
   * The value is required because it is also the content of the tooltip.
   */
  inputProps: ComponentProps<'input'> & { value: string };
}

/** The frame of an editor that is an input. A click anywhere on it focuses the input. */
export function FieldInput({ isInvalid = false, inputProps, ...frame }: FieldInputProps) {
  // A pill shows the field's name as its placeholder and has no tooltip. A table cell has the
  // tooltip but no placeholder.
  const { label, variant = 'pill' } = frame;
  return (
    <FieldFrame {...frame} isInvalid={isInvalid}>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the input is inside `DynamicTextField` */}
      <label className="FieldFrame__control">
        <FieldLead {...frame} />
        <EllipsisToolTip content={inputProps.value} disabled={variant === 'pill'}>
          <DynamicTextField
            {...inputProps}
            className={classNames('FieldFrame__input', isInvalid && 'FieldFrame__input--isInvalid')}
            aria-label={label}
            aria-invalid={isInvalid || undefined}
            placeholder={variant === 'pill' ? label : undefined}
            data-private="lipsum"
          />
        </EllipsisToolTip>
      </label>
    </FieldFrame>
  );
}
