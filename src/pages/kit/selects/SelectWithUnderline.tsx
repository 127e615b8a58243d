/*
 * Wraps the bare select in a span that carries the underline styling, and draws the chosen label
 * as plain text without an arrow icon.
 */
import { classNames } from '../utils/classNames';
import { BareSelect, type BareSelectProps } from './BareSelect';
import './SelectWithUnderline.css';

/**
 * `className` and `renderLabel` are left out because the component sets both itself, after
 * spreading the props it receives.
 */
export type SelectWithUnderlineProps = Pick<
  BareSelectProps,
  'aria-label' | 'aria-labelledby' | 'disabled' | 'onChange' | 'options' | 'placeholder' | 'value'
>;

/** An underlined select for use inside a sentence. Elsewhere, use `Select`. */
export function SelectWithUnderline(props: SelectWithUnderlineProps) {
  return (
    <span className={classNames('SelectWithUnderline', props.disabled && 'SelectWithUnderline--disabled')}>
      <BareSelect
        {...props}
        className="SelectWithUnderline__select"
        renderLabel={({ label }) => (
          <span className="SelectWithUnderline__labelContainer" aria-hidden>
            {label}
          </span>
        )}
      />
    </span>
  );
}
