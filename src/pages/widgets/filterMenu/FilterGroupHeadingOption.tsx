/*
 * Draws the row above a group's options, with a "Select all" button only if the caller passes a
 * handler. It holds no state, so what the button selects is up to the caller.
 */
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import './FilterGroupHeadingOption.css';

interface FilterGroupHeadingOptionProps {
  text: string;
  startAdornment?: ReactNode;
  onSelectAll?: (() => void) | undefined;
}

export function FilterGroupHeadingOption({
  text,
  startAdornment,
  onSelectAll,
}: FilterGroupHeadingOptionProps) {
  // With `dir="auto"` the browser takes the writing direction from the text itself, whatever the
  // language of the page.
  return (
    <div className="FilterGroupHeadingOption">
      {startAdornment}
      <span className="FilterGroupHeadingOption__text u-cut" dir="auto" data-private="lipsum">
        {text}
      </span>
      {onSelectAll && (
        <ButtonInlineText onClick={onSelectAll}>
          <FormattedMessage id="_.buttons.select-all" />
        </ButtonInlineText>
      )}
    </div>
  );
}
