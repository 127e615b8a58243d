/*
 * Shows the current choice on a button and opens a menu in which options can be picked. The
 * component holds no selection itself: it derives the button text and the marks from chosenIds and
 * reports a picked id to the caller, who passes back the new list.
 */
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { SimpleScrollView } from '../../../kit/scroll/SimpleScrollView';
import { SelectButton } from '../../../kit/selects/SelectButton';
import { FilterMultiSelectionOption } from '../../../widgets/filterMenu/FilterMultiSelectionOption';
import './ChoiceMenu.css';

interface ChoiceMenuProps<Id> {
  /** The start of the accessible name, which ends with the visible value. */
  label: string;
  options: readonly { readonly id: Id; readonly name: string; readonly mark?: ReactNode }[];
  /** May include IDs that are no longer among the options. */
  chosenIds: readonly Id[];
  /** Keeps the menu open after a click. */
  isMultiple?: boolean | undefined;
  disabled?: boolean | undefined;
  /**
   * Called with the clicked id even when that option is already chosen, so a caller with multiple
   * choices has to toggle it.
   */
  onPick: (id: Id) => void;
}

/** A select button whose menu marks the chosen options. */
export function ChoiceMenu<Id extends string>({
  label,
  options,
  chosenIds,
  isMultiple = false,
  disabled = false,
  onPick,
}: ChoiceMenuProps<Id>) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  // Stays undefined when the single chosen id is no longer among the options, and the button then
  // shows the "select" text as if nothing were chosen.
  const only = chosenIds.length === 1 ? options.find(({ id }) => id === chosenIds[0]) : undefined;
  const placeholder = chosenIds.length > 1 ? 'BoardNotificationsModal.multipleValues' : '_.buttons.select';
  const value = only?.name ?? formatMessage(placeholder);
  return (
    <div className="ChoiceMenu">
      <SelectButton
        theme="modern"
        aria-label={`${label}: ${value}`}
        aria-expanded={menu.isOpen}
        active={menu.isOpen}
        disabled={disabled || options.length === 0}
        onClick={menu.open}
      >
        <span className="ChoiceMenu__value">
          {only?.mark}
          <span className="u-cut" dir="auto" data-private="lipsum">
            {value}
          </span>
        </span>
      </SelectButton>
      {menu.renderMenu(
        <SimpleScrollView className="ChoiceMenu__options">
          {options.map(({ id, name, mark }) => (
            <FilterMultiSelectionOption
              key={id}
              text={name}
              startAdornment={mark}
              isSelected={chosenIds.includes(id)}
              onToggle={() => {
                // A single choice is complete after one click, so the menu closes; with multiple
                // choices it stays open for the next one.
                if (!isMultiple) menu.close();
                onPick(id);
              }}
            />
          ))}
        </SimpleScrollView>,
      )}
    </div>
  );
}
