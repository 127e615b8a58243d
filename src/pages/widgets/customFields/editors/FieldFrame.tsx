import type { CSSProperties, KeyboardEvent, ReactNode } from 'react';
import type { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { FIELD_TYPE_ICONS } from '../fieldTypeIcons';
import type { FieldEditorProps } from './FieldEditorProps';
import './FieldFrame.css';

/** Set this class on a table row: its empty fields show their icons only while the row is hovered. */
export const commonCustomFieldStyles = { hoverableParent: 'FieldFrame__row' } as const;

export interface FieldFrameProps
  extends Pick<FieldEditorProps<unknown>, 'label' | 'disabled' | 'variant' | 'hasVisibleLabel'> {
  /** Leave it out for editors without an icon. */
  type?: CustomFieldType | undefined;
  isEmpty: boolean;
  /** Tints the frame. */
  color?: string | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** The box around every field editor. Its children are one `FieldFrame__control` and, optionally, buttons. */
export function FieldFrame({
  disabled = false,
  variant = 'pill',
  isEmpty,
  color,
  className,
  children,
}: Pick<FieldFrameProps, 'disabled' | 'variant' | 'isEmpty' | 'color' | 'className' | 'children'>) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the frame has the focus after its input was left
    <div
      className={classNames(
        'FieldFrame',
        `FieldFrame--${variant}`,
        disabled && 'FieldFrame--disabled',
        isEmpty && 'FieldFrame--empty',
        color && 'FieldFrame--tinted',
        CARD_CLICK_IGNORE_CLASSNAME,
        className,
      )}
      style={color ? ({ '--label': color } as CSSProperties) : undefined}
      tabIndex={-1}
      onKeyDown={skipOwnInput}
    >
      {children}
    </div>
  );
}

/** The icon and the field's name, which is part of the control's accessible name even if it is not visible. */
export function FieldLead({
  type,
  label,
  variant = 'pill',
  hasVisibleLabel = false,
  isEmpty,
}: Omit<FieldFrameProps, 'children'>) {
  const Icon = type && FIELD_TYPE_ICONS[type];
  return (
    <>
      {Icon && (variant === 'pill' || isEmpty) && <Icon className="FieldFrame__icon" aria-hidden />}
      {!isEmpty && (
        <span
          className={hasVisibleLabel ? 'FieldFrame__label u-cut' : 'u-visually-hidden'}
          dir="auto"
          data-private="lipsum"
        >
          {label}
        </span>
      )}
    </>
  );
}

/** Takes the focus out of a field's input. */
export function leaveField(input: HTMLInputElement): void {
  // After a plain `blur()`, a dialog would focus its first control and Tab would restart from the top.
  input.closest<HTMLElement>('.FieldFrame')?.focus();
}

/** After `leaveField`, Tab would go back into the same input. From the input, the browser goes on to the next control. */
function skipOwnInput({ key, shiftKey, target, currentTarget }: KeyboardEvent<HTMLElement>): void {
  if (key === 'Tab' && !shiftKey && target === currentTarget) currentTarget.querySelector('input')?.focus();
}

/** Leaves a field's input on Enter and on Escape, which therefore doesn't close the dialog around it. */
export function onKeyDownBlur(event: KeyboardEvent<HTMLInputElement>): void {
  if ((event.key !== 'Enter' && event.key !== 'Escape') || event.nativeEvent.isComposing) return;
  event.preventDefault();
  event.stopPropagation();
  leaveField(event.currentTarget);
}
