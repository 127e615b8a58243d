/*
 * Offers the two actions on a whole batch: requesting another one, and taking everything that is
 * left. Because `useSuggestions` empties its batch while it loads, the second button is disabled
 * during a request as well as when nothing came back.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import type { Suggestions } from './useSuggestions';
import './SuggestionButtons.css';

/** The buttons below a `SuggestionList`. */
export function SuggestionButtons({ suggestions, loading, tryAgain, addSuggestions }: Suggestions) {
  return (
    <div className="SuggestionButtons">
      <ConfirmDialogButton loading={loading} onClick={() => tryAgain()}>
        <FormattedMessage id="_.buttons.tryAgain" />
      </ConfirmDialogButton>
      <ConfirmDialogButton
        theme="primary"
        disabled={suggestions.length === 0}
        onClick={() => addSuggestions(suggestions)}
      >
        <FormattedMessage id="_.buttons.addAll" />
      </ConfirmDialogButton>
    </div>
  );
}
