/*
 * Fills a FloatingToolbarButton with a cross and a translated label. The cross is hidden from
 * screen readers, so the text names the button.
 */
import { X } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { FloatingToolbarButton } from './FloatingToolbarButton';

export function ResetFiltersButton({ onClick }: { onClick: () => void }) {
  return (
    <FloatingToolbarButton onClick={onClick}>
      <X className="u-small-icon" aria-hidden />
      <FormattedMessage id="_.boards.resetFilters" />
    </FloatingToolbarButton>
  );
}
