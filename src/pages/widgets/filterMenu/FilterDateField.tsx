import { X } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import './FilterDateField.css';

interface FilterDateFieldProps {
  /** Also serves as the placeholder while `day` is null. */
  name: string;
  day: number | null;
  onClear: () => void;
}

/** Shows the start or the end of a date range. */
export function FilterDateField({ name, day, onClear }: FilterDateFieldProps) {
  const { formatDateAs, formatMessage } = useI18n();
  if (day === null) return <div className="FilterDateField FilterDateField--isEmpty">{name}</div>;
  return (
    <div className="FilterDateField">
      <span className="u-cut">{formatDateAs(day, 'ddd, MMM D')}</span>
      <ButtonInlineText
        theme="secondary"
        className="FilterDateField__clear"
        aria-label={`${formatMessage('_.buttons.clear')}: ${name}`}
        onClick={onClear}
      >
        <X className="u-small-icon" aria-hidden />
      </ButtonInlineText>
    </div>
  );
}
