/*
 * Shows two cards, one for working alone and one for a team, and reports the chosen persona
 * through `onClick`. The parent owns the request that may follow, and passes its progress and its
 * error back in. While it runs, neither card can be clicked; after a failure, the message appears
 * below and the cards can be used again.
 */
import { type ReactNode, useId } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { BareButton } from '../../kit/buttons/BareButton';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { Persona } from './onboardingFlow';
import './OnboardingPersonaTab.css';

interface OnboardingPersonaTabProps {
  name: string;
  onClick: (persona: Persona) => void;
  /**
   * Disables both cards, so that no second choice can be made during the request, and puts a
   * loader in place of the team's picture.
   */
  isLoading: boolean;
  /**
   * The parent passes false when there is no error, which hides the paragraph as well.
   */
  error?: ReactNode;
}

/** Asks whether the user works alone or with a team. */
export function OnboardingPersonaTab({ name, onClick, isLoading, error }: OnboardingPersonaTabProps) {
  return (
    <section className="OnboardingPersonaTab">
      <h1 data-private="lipsum">
        <FormattedMessage
          id="OnboardingPersonaTab.title"
          values={{ name, blueDot: <span className="Onboarding__dot">.</span> }}
        />
      </h1>
      <p>
        <FormattedMessage id="OnboardingPersonaTab.description" />
      </p>
      <div className="OnboardingPersonaTab__cards">
        <PersonaCard
          picture={<PersonalPicture />}
          title="OnboardingPersonaTab.personal.title"
          description="OnboardingPersonaTab.personal.description"
          disabled={isLoading}
          onClick={() => onClick(Persona.JustMe)}
        />
        <PersonaCard
          picture={isLoading ? <AppLoader /> : <TeamPicture />}
          title="OnboardingPersonaTab.team.title"
          description="OnboardingPersonaTab.team.description"
          disabled={isLoading}
          onClick={() => onClick(Persona.Team)}
        />
      </div>
      {error && (
        <p className="OnboardingPersonaTab__error" role="alert">
          {error}
        </p>
      )}
    </section>
  );
}

interface PersonaCardProps {
  picture: ReactNode;
  title: MessageId;
  description: MessageId;
  disabled: boolean;
  onClick: () => void;
}

/**
 * Only the title lies inside the button, which gives it a short name for screen readers. The
 * longer text is linked to it as a description. `buttonProps` holds what is left of the props,
 * `disabled` and `onClick`.
 */
function PersonaCard({ picture, title, description, ...buttonProps }: PersonaCardProps) {
  // Two cards are on the page at once, so a fixed ID would occur twice and both buttons could be
  // described by the same text.
  const descriptionId = useId();
  return (
    <div className="OnboardingPersonaTab__card">
      <span className="OnboardingPersonaTab__picture" aria-hidden>
        {picture}
      </span>
      <span className="OnboardingPersonaTab__texts">
        <BareButton {...buttonProps} aria-describedby={descriptionId}>
          <FormattedMessage id={title} />
        </BareButton>
        <span id={descriptionId}>
          <FormattedMessage id={description} />
        </span>
      </span>
    </div>
  );
}

/**
 * The lower strip is drawn last and starts at the centre of the circle, 118, so the sun is seen as
 * a half disc between 72 and 118. When the card has other proportions, `slice` crops the picture
 * and `xMidYMax` keeps its bottom edge in view.
 */
function PersonalPicture() {
  return (
    <svg viewBox="0 0 420 176" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
      <path fill="var(--art-sky)" d="M0 0h420v176H0z" />
      <circle cx="210" cy="118" r="46" fill="var(--art-sun)" />
      <path fill="var(--art-sky-deep)" d="M0 118h420v58H0z" />
    </svg>
  );
}

/**
 * Works like the picture above: the land covers the circles from 118 down, which leaves four half
 * discs standing in a row, 76 apart.
 */
function TeamPicture() {
  return (
    <svg viewBox="0 0 420 176" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
      <path fill="var(--art-sky)" d="M0 0h420v176H0z" />
      <circle cx="96" cy="118" r="34" fill="var(--art-sky-deep)" />
      <circle cx="172" cy="118" r="34" fill="var(--art-land-deep)" />
      <circle cx="248" cy="118" r="34" fill="var(--art-sun)" />
      <circle cx="324" cy="118" r="34" fill="var(--art-sky-deep)" />
      <path fill="var(--art-land-deep)" d="M0 118h420v58H0z" />
    </svg>
  );
}
