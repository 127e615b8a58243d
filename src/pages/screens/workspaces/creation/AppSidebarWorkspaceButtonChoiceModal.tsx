/*
 * Asks whether a new workspace is for a family or a team, as one step of a wizard. The choice is
 * held locally while the user switches between the options, and reaches the parent through
 * `onContinue` only when the step is submitted.
 */
import { Check } from 'lucide-react';
import { useId, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { FamilyIllustration } from '../../../kit/placeholders/FamilyIllustration';
import { TeamIllustration } from '../../../kit/placeholders/TeamIllustration';
import { WizardStep } from './WizardStep';
import './AppSidebarWorkspaceButtonChoiceModal.css';

type Kind = 'family' | 'team';

/**
 * Sets the order on screen. Each `kind` also completes the ids of its title and body messages, so
 * a new entry needs both messages as well as a member in `Kind`. `as const` keeps the kinds as
 * literal types, which those ids rely on.
 */
const CHOICES = [
  { kind: 'family', Illustration: FamilyIllustration },
  { kind: 'team', Illustration: TeamIllustration },
] as const;

interface AppSidebarWorkspaceButtonChoiceModalProps {
  /**
   * Undefined selects the default heading.
   */
  headingId: MessageId | undefined;
  onContinue: (kind: Kind) => void;
}

export function AppSidebarWorkspaceButtonChoiceModal({
  headingId = 'AppSidebarWorkspaceButtonChoiceModal.heading',
  onContinue,
}: AppSidebarWorkspaceButtonChoiceModalProps) {
  const { formatMessage } = useI18n();
  // One option is chosen from the start, so submitting needs no check for a missing choice.
  const [chosen, setChosen] = useState<Kind>('team');
  // Shared as the `name` of the radio inputs, which makes them one group for arrow keys and
  // exclusive selection. A generated id keeps them apart from other radio groups on the page.
  const group = useId();
  return (
    <WizardStep
      title={`${formatMessage(headingId)}.`}
      submitButton={
        <ConfirmDialogButton type="submit" theme="primary" size="large">
          {formatMessage('_.buttons.continue')}
        </ConfirmDialogButton>
      }
      onSubmit={() => onContinue(chosen)}
    >
      <div
        className="AppSidebarWorkspaceButtonChoiceModal"
        role="radiogroup"
        aria-label={formatMessage(headingId)}
      >
        {CHOICES.map(({ kind, Illustration }) => (
          <label key={kind} className="AppSidebarWorkspaceButtonChoiceModal__option">
            <input
              type="radio"
              className="u-visually-hidden"
              name={group}
              checked={kind === chosen}
              data-autofocus={kind === chosen || undefined}
              onChange={() => setChosen(kind)}
            />
            <Illustration />
            <strong>
              {formatMessage(`AppSidebarWorkspaceButtonChoiceModal.choiceTitle.${kind}`)}.
              {kind === chosen && <Check aria-hidden />}
            </strong>{' '}
            {formatMessage(`AppSidebarWorkspaceButtonChoiceModal.choiceBody.${kind}`)}
          </label>
        ))}
      </div>
    </WizardStep>
  );
}
