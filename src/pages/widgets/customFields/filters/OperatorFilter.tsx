/*
 * Renders the pill of a field that is filtered by an operator and, for most operators, a value.
 * The stored condition drives the pill's text and active state, while the form in the popover
 * edits a local draft. Opening copies a stored condition into the draft, and closing writes the
 * draft back. The submit button therefore only closes the popover, and clicking outside applies
 * the draft just as well. Callers adapt the form by passing operators, a value formatter or an
 * input of their own.
 */
import { type ReactNode, useRef, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { TextField, type TextFieldProps } from '../../../kit/fields/TextField';
import { Select } from '../../../kit/selects/Select';
import { rafBatch } from '../../../kit/utils/rafBatch';
import { FIELD_TYPE_ICONS } from '../fieldTypeIcons';
import {
  type FilterOperator,
  formatOperatorPillText,
  isPresenceOperator,
  type OperatorCondition,
  useOperatorFilter,
} from './customFieldConditions';
import { type FieldFilterProps, FilterPill } from './FilterPill';
import './OperatorFilter.css';

/**
 * The operator is what the condition stores, and the message id names it in the select.
 */
type OperatorOption = readonly [operator: FilterOperator, text: MessageId];

/**
 * These two test whether the field has a value at all, so the form hides its input while one of
 * them is chosen.
 */
export const PRESENCE_OPTIONS: readonly OperatorOption[] = [
  ['empty', '_.filters.empty'],
  ['!empty', '_.filters.not-empty'],
];

interface OperatorFilterProps extends FieldFilterProps {
  /** The first one is chosen for a field without a condition. */
  operators: readonly OperatorOption[];
  /**
   * Has no effect if `renderInput` returns an input, because these props go to the default text
   * field.
   */
  inputProps?: Pick<TextFieldProps, 'type'> | undefined;
  /** Formats the value for the pill. */
  formatValue?: ((value: string) => string) | undefined;
  /** Replaces the text field. */
  renderInput?: ((value: string, onChange: (value: string) => void) => ReactNode) | undefined;
}

/** The pill of a field whose condition is an operator and a value. Closing the popover applies them. */
export function OperatorFilter({
  operators,
  inputProps,
  formatValue = (value) => value,
  renderInput,
  ...pillProps
}: OperatorFilterProps) {
  const { customField } = pillProps;
  const { formatMessage } = useI18n();
  // This is the stored condition, not the draft. The pill stays unchanged while the user types and
  // counts as active once a value or a presence operator is stored.
  const { operator, value, write, clear } = useOperatorFilter(customField.id);
  // The initial value is used only on mount; later changes of the condition arrive through
  // `onOpen`. A field without a condition starts with the first operator, and 'eq' is needed only
  // if the list is empty.
  const [draft, setDraft] = useState<OperatorCondition>({
    operator: operator || (operators[0]?.[0] ?? 'eq'),
    value,
  });
  const Icon = FIELD_TYPE_ICONS[customField.type];
  const form = useRef<HTMLFormElement>(null);
  // Tells whether the last input in the form came from the pointer or the keyboard. It is a ref
  // because only the select's handler reads it, so a change needs no render.
  const isChosenByPointer = useRef(false);
  const changeValue = (text: string) => setDraft({ ...draft, value: text });

  return (
    <FilterPill
      {...pillProps}
      text={
        operator && formatOperatorPillText(formatMessage, { operator, value: value && formatValue(value) })
      }
      isActive={value !== '' || isPresenceOperator(operator)}
      onOpen={() => {
        // The condition may have been changed elsewhere since the popover was last open.
        if (operator) setDraft({ operator, value });
      }}
      onPopoverClose={() => write(draft.operator, draft.value)}
    >
      {(close) => (
        <form
          ref={form}
          className="OperatorFilter"
          onPointerDown={() => {
            // Pointer and key events bubble up to the form, so this runs before the select reports
            // the operator chosen by that press.
            isChosenByPointer.current = true;
          }}
          onKeyDown={() => {
            isChosenByPointer.current = false;
          }}
          onSubmit={(event) => {
            // Without this, the browser would submit the form itself and reload the page.
            event.preventDefault();
            // Enter in the text field ends up here as well. Closing calls `onPopoverClose`, which
            // does the writing, so a write here would be a second one.
            close();
          }}
        >
          <div className="OperatorFilter__header">
            <Icon className="u-small-icon" aria-hidden />
            <b className="u-cut" dir="auto" data-private="lipsum">
              {customField.name}
            </b>
            <Select
              theme="modern"
              aria-label={formatMessage('_.filters.label')}
              options={operators.map(([id, text]) => ({ value: id, label: formatMessage(text) }))}
              value={draft.operator}
              onChange={(chosen) => {
                // The typed value is kept, so switching the operator doesn't force the user to
                // enter it again. It even survives a detour through a presence operator, which
                // only hides the input.
                setDraft({ ...draft, operator: chosen as FilterOperator });
                // The value comes next. The arrow keys need the focus to go on to another operator.
                if (!isChosenByPointer.current) return;
                // Wait a frame, because the option list returns the focus to the select as it closes.
                rafBatch(() => form.current?.querySelector('input')?.focus());
              }}
            />
          </div>
          {!isPresenceOperator(draft.operator) &&
            (renderInput?.(draft.value, changeValue) ?? (
              <TextField
                {...inputProps}
                autoFocus
                aria-label={customField.name}
                value={draft.value}
                onChange={changeValue}
                privateInSessionReplay
              />
            ))}
          <div className="OperatorFilter__buttons">
            {draft.value && (
              <ConfirmDialogButton
                onClick={() => {
                  // The popover stays open after clearing, and closing it writes the draft. If the
                  // draft kept its value, the cleared condition would come back at that moment.
                  // The chosen operator stays in the select.
                  setDraft({ ...draft, value: '' });
                  clear();
                }}
              >
                {formatMessage('_.buttons.clear')}
              </ConfirmDialogButton>
            )}
            <ConfirmDialogButton type="submit" theme="primary">
              {formatMessage('_.buttons.apply')}
            </ConfirmDialogButton>
          </div>
        </form>
      )}
    </FilterPill>
  );
}
