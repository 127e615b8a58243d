/*
 * Draws a BareButton in the soft look, with an optional icon before a label that has its own span.
 */
import type { ComponentProps, ReactNode } from 'react';
import { BareButton, type BareButtonProps } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { classNames } from '../../../kit/utils/classNames';
import './FormButton.css';

/**
 * Callers can't pass a type, which leaves the choice to BareButton. The other button props are
 * handed through unchanged.
 */
interface FormButtonProps extends Omit<BareButtonProps, 'type'> {
  ref?: ComponentProps<'button'>['ref'];
  icon?: ReactNode;
}

/** Shows a value of the event form and opens its picker. */
export function FormButton({ icon, className, children, ...buttonProps }: FormButtonProps) {
  return (
    <BareButton {...buttonProps} className={classNames(getButtonLook('soft'), 'FormButton', className)}>
      {icon}
      <span className="u-cut">{children}</span>
    </BareButton>
  );
}
