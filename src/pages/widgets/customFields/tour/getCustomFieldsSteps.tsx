import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { type TourStep, useOnboardingTour } from '../../onboardingTour/OnboardingTourContext';
import { CUSTOM_FIELDS_TOUR_SELECTORS } from './CUSTOM_FIELDS_TOUR_SELECTORS';

/** Shows where custom fields are found, after the user has added the first one. */
export function getCustomFieldsSteps(fieldName: string): TourStep[] {
  return [
    {
      selector: `[data-tour="${CUSTOM_FIELDS_TOUR_SELECTORS.ViewSwitcher}"]`,
      content: (
        <>
          <FormattedMessage id="CustomFieldsTour.steps.1.1" values={{ fieldName }} tagName="p" />
          <FormattedMessage id="CustomFieldsTour.steps.1.2" tagName="p" />
          <NextButton />
        </>
      ),
    },
    {
      selector: `[data-tour="${CUSTOM_FIELDS_TOUR_SELECTORS.TableViewMenuButton}"]`,
      content: (
        <>
          <FormattedMessage id="CustomFieldsTour.steps.2" tagName="p" />
          <NextButton />
        </>
      ),
    },
  ];
}

/** Unlike the button of the first tour, it doesn't mark that tour as seen at the end. */
function NextButton() {
  const { steps, currentStep, setCurrentStep, setIsOpen } = useOnboardingTour();
  const isLast = currentStep === steps.length - 1;
  return (
    <ButtonRounded onClick={() => (isLast ? setIsOpen(false) : setCurrentStep(currentStep + 1))}>
      <FormattedMessage id={isLast ? '_.buttons.ok' : '_.buttons.continue'} />
    </ButtonRounded>
  );
}
