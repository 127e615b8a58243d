/*
 * Shows a back button and the title of a login step, leaving the navigation itself to
 * `onBackClick`.
 */
import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { BareButton } from '../../../kit/buttons/BareButton';
import './AppLoginTabHeader.css';

interface AppLoginTabHeaderProps {
  title: ReactNode;
  isBackDisabled: boolean;
  onBackClick: () => void;
}

export function AppLoginTabHeader({ title, isBackDisabled, onBackClick }: AppLoginTabHeaderProps) {
  const { formatMessage } = useI18n();
  // The arrow is hidden from assistive technology, so the `aria-label` is what names the button.
  // The caller disables it while a request is running.
  return (
    <header className="AppLoginTabHeader">
      <BareButton
        className="AppLoginTabHeader__back"
        aria-label={formatMessage('_.buttons.back')}
        disabled={isBackDisabled}
        onClick={onBackClick}
      >
        <ArrowLeft className="rtl-mirror-icon" aria-hidden />
      </BareButton>
      <h2>{title}</h2>
    </header>
  );
}
