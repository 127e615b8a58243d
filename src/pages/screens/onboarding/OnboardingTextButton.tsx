/*
 * Wraps `BareButton` and joins the caller's class to its own, where spreading the props alone
 * would let one replace the other.
 */
import { BareButton, type BareButtonProps } from '../../kit/buttons/BareButton';
import { classNames } from '../../kit/utils/classNames';
import './OnboardingTextButton.css';

/** A quiet button without a frame. */
export function OnboardingTextButton({ className, ...props }: BareButtonProps) {
  return <BareButton {...props} className={classNames('OnboardingTextButton', className)} />;
}
