import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import './TabsBackHeader.css';

/** A header with a back button and a title, for a tab that was opened from another tab. */
export function TabsBackHeader({ label, onBack }: { label: ReactNode; onBack: () => void }) {
  const { formatMessage } = useI18n();
  return (
    <div className="TabsBackHeader">
      <ButtonInlineText theme="secondary" aria-label={formatMessage('_.buttons.back')} onClick={onBack}>
        <ArrowLeft className="rtl-mirror-icon" aria-hidden />
      </ButtonInlineText>
      <h2 className="u-cut">{label}</h2>
    </div>
  );
}
