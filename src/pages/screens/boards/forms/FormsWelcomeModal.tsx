/*
 * Shows a one-time style introduction in a card dialog and reports what the user does with it.
 * Visibility belongs to the parent: the component holds no state of its own and answers through
 * two callbacks. Each opening is tracked by an effect. Leaving through the backdrop modal runs
 * `dismiss`, while the button runs `approve`, and both track their event before they call the
 * parent.
 */
import { Check } from 'lucide-react';
import { useEffect } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import './FormsWelcomeModal.css';

/**
 * Message ids in the order of display. They also serve as React keys, so an id may appear here
 * once only. `as const` keeps them literal types instead of plain strings.
 */
const BENEFITS = [
  'FormsWelcomeModal.listItem.1',
  'FormsWelcomeModal.listItem.2',
  'FormsWelcomeModal.listItem.3',
] as const;

interface FormsWelcomeModalProps {
  isVisible: boolean;
  onContinue: () => void;
  onClose: () => void;
}

/** Explains forms to a user who opens them for the first time. */
export function FormsWelcomeModal({ isVisible, onContinue, onClose }: FormsWelcomeModalProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // biome-ignore lint/correctness/useExhaustiveDependencies: counts the openings only
  useEffect(() => {
    // The effect also runs after mounting, so a dialog that is mounted visible counts as one
    // opening. The change back to hidden runs it again, and the condition keeps that from being
    // counted. Without an analytics object, nothing is tracked and the dialog still works.
    if (isVisible) analytics?.track('forms_welcome_screen_shown');
  }, [isVisible]);
  // Passed to the modal as its `onClose`, so that leaving without the button is tracked as a
  // dismissal.
  const dismiss = () => {
    analytics?.track('forms_welcome_screen_dismissed');
    onClose();
  };
  // Calls `onContinue` alone and not `onClose`. A parent that wants the dialog gone after approval
  // has to clear `isVisible` itself.
  const approve = () => {
    analytics?.track('forms_welcome_screen_approved');
    onContinue();
  };
  return (
    <BackdropCardModal isVisible={isVisible} onClose={dismiss}>
      <CardModalContent>
        <div className="FormsWelcomeModal">
          <FormsIllustration />
          <CardModalContentHeader>{formatMessage('FormsWelcomeModal.title')}</CardModalContentHeader>
          <CardModalContentBody>
            <p>{formatMessage('FormsWelcomeModal.subtitle')}</p>
            <ul className="FormsWelcomeModal__benefits">
              {BENEFITS.map((id) => (
                <li key={id}>
                  <Check className="u-small-icon" aria-hidden />
                  {formatMessage(id)}
                </li>
              ))}
            </ul>
            <ButtonBlock theme="primary" onClick={approve}>
              {formatMessage('_.buttons.continue')}
            </ButtonBlock>
          </CardModalContentBody>
        </div>
      </CardModalContent>
    </BackdropCardModal>
  );
}

/** A filled-in form that becomes a card. */
function FormsIllustration() {
  // The fills and strokes are CSS variables, so the picture takes its colours from the surrounding
  // styles. It is hidden from screen readers because the texts beside it carry the content.
  return (
    <svg className="FormsWelcomeModal__picture" viewBox="0 0 360 150" aria-hidden="true">
      <circle cx="262" cy="58" r="30" fill="var(--art-sun)" />
      <path d="M0 128c90-26 250-26 360 0v22H0z" fill="var(--art-land-deep)" />
      <rect x="76" y="22" width="112" height="112" rx="8" fill="var(--art-paper)" />
      <rect x="76" y="22" width="112" height="24" rx="8" fill="var(--art-sky-deep)" />
      <path
        d="M90 62h44M90 90h32"
        stroke="var(--art-line)"
        strokeWidth="4"
        strokeLinecap="round"
        fill="none"
      />
      <path
        d="M90 74h84M90 102h84"
        stroke="var(--art-land-deep)"
        strokeWidth="8"
        strokeLinecap="round"
        fill="none"
      />
      <rect x="90" y="114" width="34" height="11" rx="4" fill="var(--art-sun)" />
      <path
        d="M200 84h24m-7-7 7 7-7 7"
        stroke="var(--art-line)"
        strokeWidth="4"
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
      />
      <rect x="236" y="62" width="72" height="46" rx="8" fill="var(--art-paper)" />
      <path
        d="M248 78h48M248 92h26"
        stroke="var(--art-line)"
        strokeWidth="4"
        strokeLinecap="round"
        fill="none"
      />
    </svg>
  );
}
