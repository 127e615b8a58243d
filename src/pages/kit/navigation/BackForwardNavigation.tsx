/*
 * Renders a back and a forward button that report clicks to the caller and keep no history of
 * their own. The icons are hidden from screen readers, so the translated `aria-label` is each
 * button's only name.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { getButtonLook } from '../buttons/buttonLook';
import './BackForwardNavigation.css';

interface BackForwardNavigationProps {
  /**
   * Neither callback receives the click event, and neither button can be disabled, so both must
   * cope with repeated calls.
   */
  onBack: () => void;
  onForward: () => void;
}

export function BackForwardNavigation({ onBack, onForward }: BackForwardNavigationProps) {
  const { formatMessage } = useI18n();
  const className = getButtonLook('plain');
  return (
    <div className="BackForwardNavigation">
      <button
        type="button"
        className={className}
        aria-label={formatMessage('_.buttons.back')}
        onClick={() => onBack()}
      >
        <ChevronLeft className="rtl-mirror-icon" aria-hidden />
      </button>
      <button
        type="button"
        className={className}
        aria-label={formatMessage('_.buttons.forward')}
        onClick={() => onForward()}
      >
        <ChevronRight className="rtl-mirror-icon" aria-hidden />
      </button>
    </div>
  );
}
