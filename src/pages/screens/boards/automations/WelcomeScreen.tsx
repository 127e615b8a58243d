/*
 * Draws the introduction to automations, with an illustration, a few selling points and a button
 * to continue. The same markup doubles as the placeholder while the list loads: the content then
 * turns inert and a spinner joins it.
 */
import { Check } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { CtaButton } from '../../../kit/buttons/CtaButton';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { AutomationIllustration } from './AutomationIllustration';
import './WelcomeScreen.css';

/**
 * The const assertion keeps the ids as literal types. Without it they would widen to string and
 * lose the check against the known message ids.
 */
const TICKS = [
  '_.boardAutomations.teaser.tick.1',
  '_.boardAutomations.teaser.tick.2',
  '_.boardAutomations.teaser.tick.3',
] as const;

interface WelcomeScreenProps {
  /** Hides the content behind a spinner. The box keeps its size. */
  isLoading?: boolean;
  /**
   * Can be left out while loading, because the button is inert then.
   */
  onContinue?: () => void;
}

/** Introduces automations to users whose board has none. */
export function WelcomeScreen({ isLoading = false, onContinue }: WelcomeScreenProps) {
  const headerId = useBackdropModalHeaderId();
  const close = useBackdropModalClose();
  // The close button stands outside the inert content, so the user can still leave while the list
  // loads. A value of undefined omits the busy attribute, where false would write it out.
  return (
    <div className="WelcomeScreen" aria-busy={isLoading || undefined}>
      <div className="WelcomeScreen__content" inert={isLoading}>
        <AutomationIllustration />
        <h2 id={headerId}>
          <FormattedMessage id="_.boardAutomations.teaser.heading" />
        </h2>
        <p>
          <FormattedMessage id="_.boardAutomations.teaser.subheading" />
        </p>
        <ul>
          {TICKS.map((id) => (
            <li key={id}>
              <Check aria-hidden />
              <FormattedMessage id={id} />
            </li>
          ))}
        </ul>
        <CtaButton onClick={onContinue}>
          <FormattedMessage id="_.buttons.continue" />
        </CtaButton>
      </div>
      {close && <CloseButton className="WelcomeScreen__close" onClick={close} />}
      {isLoading && <LoadingSpinnerIcon />}
    </div>
  );
}
