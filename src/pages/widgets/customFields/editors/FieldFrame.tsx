import { type CSSProperties, type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { CELL_FRAME_PROPS, FIELD_FRAME_PROPS } from '../../../kit/focus/fieldFrame';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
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
  /** Whether the text shown isn't saved because it is invalid. */
  isInvalid?: boolean | undefined;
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
  isInvalid = false,
  color,
  className,
  children,
}: Pick<
  FieldFrameProps,
  'disabled' | 'variant' | 'isEmpty' | 'isInvalid' | 'color' | 'className' | 'children'
>) {
  const frame = useRef<HTMLDivElement>(null);
  return (
    <div
      ref={frame}
      {...(variant === 'tableRow' ? CELL_FRAME_PROPS : FIELD_FRAME_PROPS)}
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
    >
      {children}
      {isInvalid && <InvalidHint frame={frame} />}
    </div>
  );
}

/** Says why the text is red while the pointer is on it. */
function InvalidHint({ frame }: { frame: RefObject<HTMLElement | null> }) {
  const { formatMessage } = useI18n();
  const [isHovered, setIsHovered] = useState(false);
  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    const element = frame.current;
    // Whoever is still typing knows that the text isn't complete.
    const enter = () => setIsHovered(!element?.contains(document.activeElement));
    element?.addEventListener('mouseenter', enter, { signal });
    element?.addEventListener('mouseleave', () => setIsHovered(false), { signal });
    return () => controller.abort();
  }, [frame]);
  return (
    <TooltipSmallInfo
      as="span"
      from={frame}
      trigger="active"
      isActive={isHovered}
      // Above, the whole text of a cut-off value is shown.
      position="bottom"
      text={formatMessage('SettingsMenuPhoneVerificationTab.error.message.unknown')}
    />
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
