import { CalendarDays, CalendarRange, ChevronLeft, ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { MessageReplacer } from '../../animation/MessageReplacer';
import { BareButton } from '../../buttons/BareButton';
import './DateTimePicker2Header.css';

interface DateTimePicker2HeaderProps {
  title: string;
  isWeeklyView: boolean;
  onNavigate: (direction: 1 | -1) => void;
  /** Omit if the picker has no week view. */
  onToggleView?: (() => void) | undefined;
  onToday?: (() => void) | undefined;
  afterNavigationContent?: ReactNode;
}

export function DateTimePicker2Header({
  title,
  isWeeklyView,
  onNavigate,
  onToggleView,
  onToday,
  afterNavigationContent,
}: DateTimePicker2HeaderProps) {
  const { formatMessage } = useI18n();
  const toggleLabel = formatMessage(
    isWeeklyView
      ? 'DateTimePicker2.header.buttons.weekly.set-monthly'
      : 'DateTimePicker2.header.buttons.weekly.set-weekly',
  );
  const ToggleIcon = isWeeklyView ? CalendarDays : CalendarRange;
  return (
    <div className="DateTimePicker2Header">
      <div className="DateTimePicker2Header__title" aria-live="polite">
        <MessageReplacer>{title}</MessageReplacer>
      </div>
      <div className="DateTimePicker2Header__buttons">
        {onToggleView && (
          <BareButton
            className="DateTimePicker2Header__button"
            title={toggleLabel}
            aria-label={toggleLabel}
            onClick={onToggleView}
          >
            <ToggleIcon />
          </BareButton>
        )}
        <BareButton
          className="DateTimePicker2Header__button"
          aria-label={formatMessage('_.buttons.back')}
          onClick={() => onNavigate(-1)}
        >
          <ChevronLeft className="rtl-mirror-icon" />
        </BareButton>
        {onToday && (
          <BareButton className="DateTimePicker2Header__today" onClick={onToday}>
            {formatMessage('DateTimePicker2.header.buttons.today')}
          </BareButton>
        )}
        <BareButton
          className="DateTimePicker2Header__button"
          aria-label={formatMessage('_.buttons.forward')}
          onClick={() => onNavigate(1)}
        >
          <ChevronRight className="rtl-mirror-icon" />
        </BareButton>
        {afterNavigationContent}
      </div>
    </div>
  );
}
