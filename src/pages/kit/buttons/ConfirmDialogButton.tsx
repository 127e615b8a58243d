/*
 * Renders a dialog's footer button whose loading and success states swallow clicks instead of
 * disabling the element. The props pick the shared look classes and drive two animated icon slots,
 * while useDisabledButton handles a real disable without dropping the focus. When chevronRef is
 * given, the button goes into a wrapper next to a second button that shares its look but has its
 * own click handler.
 */
import { Check, ChevronDown } from 'lucide-react';
import { type ComponentProps, type ReactNode, type Ref, useLayoutEffect, useMemo, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { AnimatedInOut } from '../animation/AnimatedInOut';
import { LoadingSpinnerIcon } from '../placeholders/LoadingSpinnerIcon';
import { classNames } from '../utils/classNames';
import { createCombinedRef } from '../utils/createCombinedRef';
import { preventDefault } from '../utils/preventDefault';
import { type ButtonLook, getButtonLook } from './buttonLook';
import { useDisabledButton } from './useDisabledButton';
import './ConfirmDialogButton.css';

/**
 * "primary" and "success" share a look, so a button that turns from one to the other keeps its
 * base style. The theme class, the check mark and the silentDisable class tell them apart.
 */
const LOOKS = {
  default: 'quiet',
  primary: 'main',
  danger: 'danger',
  light: 'soft',
  success: 'main',
} as const satisfies Record<string, ButtonLook>;

export interface ConfirmDialogButtonProps extends Omit<ComponentProps<'button'>, 'type'> {
  /**
   * Defaults to "button", because HTML would otherwise make it a submit button inside a form.
   * "reset" isn't accepted.
   */
  type?: 'button' | 'submit' | undefined;
  /** "success" shows a check mark and ignores clicks. */
  theme?: keyof typeof LOOKS | undefined;
  size?: 'default' | 'medium' | 'small' | 'large' | undefined;
  fullWidth?: boolean | undefined;
  /** Shows a spinner and ignores clicks. */
  loading?: boolean | undefined;
  /** Adds a second button with a chevron, to which a menu can be anchored. */
  chevronRef?: Ref<HTMLButtonElement> | undefined;
  /**
   * Called without the event, and only if chevronRef is set, since the chevron isn't rendered
   * otherwise.
   */
  onChevronClick?: (() => void) | undefined;
}

/** A button for a dialog's footer. It can show a spinner while loading and a check mark on success. */
export function ConfirmDialogButton({
  ref,
  type = 'button',
  autoFocus = false,
  theme = 'default',
  size = 'default',
  fullWidth = false,
  loading = false,
  chevronRef,
  onChevronClick,
  className,
  children,
  ...rest
}: ConfirmDialogButtonProps) {
  const ownRef = useRef<HTMLButtonElement>(null);
  // Memoized because React detaches and reattaches a ref whose identity changes, which would
  // otherwise happen on each render.
  const combinedRef = useMemo(() => createCombinedRef<HTMLButtonElement>(ownRef, ref), [ref]);
  // Refs are attached before layout effects run, so the element exists here, and the focus moves
  // before the browser paints.
  useLayoutEffect(() => {
    if (!autoFocus) return;
    ownRef.current?.focus({ preventScroll: true });
    // The focus lock of a dialog that is still opening looks for this attribute.
    ownRef.current?.setAttribute('data-autofocus', '');
  }, [autoFocus]);

  // Spread after rest below, so its focus, blur and click-capture handlers replace the caller's.
  // They call the caller's handlers themselves.
  const disabledProps = useDisabledButton(rest);
  // Loading wins over success: with both set, the spinner shows and the check mark waits until
  // loading ends.
  const isSuccess = theme === 'success' && !loading;
  const look = classNames(
    getButtonLook(LOOKS[theme]),
    `ConfirmDialogButton--${theme}Theme`,
    `ConfirmDialogButton--${size}Size`,
  );
  const button = (
    <button
      {...rest}
      {...disabledProps}
      ref={combinedRef}
      type={type}
      aria-busy={loading || undefined}
      // Disabling the button instead would take the focus away from it.
      onClick={loading || theme === 'success' ? preventDefault : rest.onClick}
      className={classNames(
        look,
        'ConfirmDialogButton',
        className,
        loading && 'ConfirmDialogButton--isLoading',
        theme === 'success' && 'ConfirmDialogButton--silentDisable',
        fullWidth && 'ConfirmDialogButton--fullWidth',
      )}
    >
      <span
        className={classNames(
          'ConfirmDialogButton__content',
          chevronRef && 'ConfirmDialogButton__content--withChevron',
          (loading || isSuccess) && 'ConfirmDialogButton__content--withIcon',
        )}
      >
        <IconSlot isVisible={loading}>
          <LoadingSpinnerIcon size={size === 'medium' ? 'medium' : 'default'} />
        </IconSlot>
        <IconSlot isVisible={isSuccess}>
          <Check className="u-small-icon" aria-hidden />
        </IconSlot>
        {children}
      </span>
    </button>
  );
  if (!chevronRef) return button;
  return (
    <span className="ConfirmDialogButton__split">
      {button}
      <ChevronButton ref={chevronRef} look={look} disabled={rest.disabled} onClick={onChevronClick} />
    </span>
  );
}

interface ChevronButtonProps {
  ref: Ref<HTMLButtonElement>;
  look: string;
  /**
   * Takes only the caller's disabled prop. While the main button is loading or shows success, the
   * chevron still responds to clicks.
   */
  disabled: boolean | undefined;
  onClick: (() => void) | undefined;
}

/** The chevron is a separate button so that it can be reached with the keyboard. */
function ChevronButton({ ref, look, disabled, onClick }: ChevronButtonProps) {
  const { formatMessage } = useI18n();
  return (
    <button
      ref={ref}
      type="button"
      className={classNames(look, 'ConfirmDialogButton--chevron')}
      aria-label={formatMessage('_.buttons.more-options')}
      aria-haspopup="true"
      disabled={disabled}
      onClick={() => onClick?.()}
    >
      <ChevronDown className="u-small-icon" aria-hidden />
    </button>
  );
}

/**
 * Both slots stay mounted and only isVisible changes, so when loading gives way to success the
 * spinner can animate out while the check mark animates in.
 */
function IconSlot({ isVisible, children }: { isVisible: boolean; children: ReactNode }) {
  return (
    <AnimatedInOut
      isVisible={isVisible}
      hasPreEntering
      render={({ props, isPreEntering, isEntering, isLeaving }) => (
        <span
          {...props}
          className={classNames(
            'ConfirmDialogButton__icon',
            isPreEntering && 'ConfirmDialogButton__icon--isPreEntering',
            isEntering && 'ConfirmDialogButton__icon--isEntering',
            isLeaving && 'ConfirmDialogButton__icon--isLeaving',
          )}
        >
          {children}
        </span>
      )}
    />
  );
}
