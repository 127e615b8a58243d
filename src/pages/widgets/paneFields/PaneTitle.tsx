import { type KeyboardEvent, type Ref, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { DynamicTextArea, type DynamicTextAreaHandle } from '../../kit/fields/DynamicTextArea';
import { NAME_FRAME_PROPS } from '../../kit/focus/fieldFrame';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { classNames } from '../../kit/utils/classNames';
import { type PaneText, usePaneText } from './usePaneText';
import './PaneTitle.css';

interface PaneTitleProps {
  ref?: Ref<DynamicTextAreaHandle> | undefined;
  text: PaneText;
  maxLength: number;
  placeholder?: string | undefined;
  size?: 'default' | 'large' | undefined;
  autoFocus?: boolean | undefined;
  /** Dims the field. */
  disabled?: boolean | undefined;
  /** Shows a heading instead of the field. */
  readOnly?: boolean | undefined;
  isChecked?: boolean | undefined;
  /** Called for the first click after the field gets the focus. */
  onFirstClick?: (() => void) | undefined;
}

function leaveOnEnter(event: KeyboardEvent<HTMLTextAreaElement>): void {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
  event.preventDefault();
  // After a plain `blur()`, a dialog would focus its first control and Tab would restart from the top.
  event.currentTarget.closest<HTMLElement>('.PaneTitle')?.focus();
}

/** The editable title of a task or card. It is also the accessible name of an enclosing dialog. */
export function PaneTitle({ text, size, readOnly, isChecked, onFirstClick, ...fieldProps }: PaneTitleProps) {
  const { formatMessage } = useI18n();
  const field = usePaneText(text);
  const isClicked = useRef(false);
  return (
    <div
      id={useBackdropModalHeaderId()}
      className={classNames(
        'PaneTitle',
        size === 'large' && 'PaneTitle--large',
        isChecked && 'PaneTitle--isChecked',
      )}
      {...NAME_FRAME_PROPS}
      // On the first control, the close button, a space would close the dialog.
      data-autofocus
    >
      {readOnly ? (
        <h2 className="PaneTitle__input" dir="auto" data-private="lipsum">
          {text.storedValue}
        </h2>
      ) : (
        <DynamicTextArea
          {...fieldProps}
          {...field}
          theme="MINIMAL"
          inputClassName="PaneTitle__input"
          dir="auto"
          aria-label={formatMessage('_.tableView.columns.title')}
          onKeyDown={leaveOnEnter}
          onClick={() => {
            if (!isClicked.current) onFirstClick?.();
            isClicked.current = true;
          }}
          onBlur={() => {
            isClicked.current = false;
            field.onBlur();
          }}
        />
      )}
    </div>
  );
}
