/*
 * Walks the user through the two places in STEPS, one popover at a time, while
 * customFieldsTourAtom holds a tour. CustomFieldsTour owns the step number and the texts, and
 * TourStep waits for the target element, scrolls to it and opens the popover there. Continuing
 * leads to the next step or, at the last one, to the end, and closing the popover ends the tour
 * from either step.
 */
import { useAtom } from 'jotai';
import { useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { onHTMLElementExists } from '../../../kit/utils/onHTMLElementExists';
import { CUSTOM_FIELDS_TOUR_SELECTORS, customFieldsTourAtom } from './customFieldsTourState';
import './CustomFieldsTour.css';

const OFFSET = 8;
const STEPS = [CUSTOM_FIELDS_TOUR_SELECTORS.ViewSwitcher, CUSTOM_FIELDS_TOUR_SELECTORS.TableViewMenuButton];

/** Shows where custom fields are found, after the user has added the first one. */
export function CustomFieldsTour() {
  const { formatMessage } = useI18n();
  const [tour, setTour] = useAtom(customFieldsTourAtom);
  const [step, setStep] = useState(0);
  if (!tour) return null;

  // The component stays mounted and renders nothing once the atom is null, so the step has to go
  // back to 0 here. Otherwise the next tour would open at its last step.
  const finish = () => {
    setTour(null);
    setStep(0);
  };
  const isLast = step === STEPS.length - 1;
  // With two entries in STEPS, step 0 leads to step 1, and step 1 finishes. A target that isn't
  // found takes the same path.
  const goOn = () => (isLast ? finish() : setStep(step + 1));
  const texts = isLast
    ? [formatMessage('CustomFieldsTour.steps.2')]
    : [
        formatMessage('CustomFieldsTour.steps.1.1', { fieldName: tour.fieldName }),
        formatMessage('CustomFieldsTour.steps.1.2'),
      ];
  return (
    <TourStep
      key={step}
      target={STEPS[step] ?? ''}
      texts={texts}
      buttonText={formatMessage(isLast ? '_.buttons.ok' : '_.buttons.continue')}
      onContinue={goOn}
      onClose={finish}
    />
  );
}

interface TourStepProps {
  /** The value of the target's `data-tour` attribute. */
  target: string;
  texts: readonly string[];
  buttonText: string;
  onContinue: () => void;
  onClose: () => void;
}

function TourStep({ target, texts, buttonText, onContinue, onClose }: TourStepProps) {
  const anchor = useRef<HTMLElement>(null);
  const [isVisible, setIsVisible] = useState(false);
  const skip = useStableCallback(onContinue);
  useEffect(() => {
    // The wait for the element isn't cancelled on unmount, so this flag keeps a late result from
    // showing or skipping a step that has already been left.
    let isMounted = true;
    onHTMLElementExists({ selector: `[data-tour="${target}"]` }).then(
      (element) => {
        if (!isMounted) return;
        // Set before the state changes, because writing to a ref doesn't render. The render that
        // setIsVisible causes then finds the anchor in place.
        anchor.current = element;
        element.scrollIntoView({ block: 'nearest', inline: 'nearest' });
        setIsVisible(true);
      },
      // Not every member may change the board's view, for example.
      () => {
        if (isMounted) skip();
      },
    );
    return () => {
      isMounted = false;
    };
  }, [target, skip]);
  return (
    <PickerPopover
      from={anchor}
      isVisible={isVisible}
      offset={OFFSET}
      label={texts.join(' ')}
      onClose={onClose}
    >
      <div className="CustomFieldsTour">
        {texts.map((text) => (
          <p key={text} dir="auto">
            {text}
          </p>
        ))}
        <ConfirmDialogButton theme="primary" onClick={onContinue}>
          {buttonText}
        </ConfirmDialogButton>
      </div>
    </PickerPopover>
  );
}
