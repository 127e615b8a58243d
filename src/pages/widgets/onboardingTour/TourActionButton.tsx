import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { useOnboardingTour } from './OnboardingTourContext';
import { useDismissTour } from './useDismissTour';

interface ActionButtonProps {
  /** Must call `next`, which by default happens at once. */
  onClick?: (next: () => void) => void;
}

/** Goes on to the next step of the tour, or ends it. */
export function ActionButton({ onClick = (next) => next() }: ActionButtonProps) {
  const { steps, currentStep, setCurrentStep } = useOnboardingTour();
  const dismiss = useDismissTour();
  const next = () => {
    if (currentStep === steps.length - 1) dismiss();
    // A second click must not skip a step.
    else setCurrentStep(currentStep + 1);
  };
  return (
    <ButtonRounded onClick={() => onClick(next)}>
      <FormattedMessage id="FileAttachmentErrorModal.button.gotIt" />
    </ButtonRounded>
  );
}
