/*
 * Asks for the scope of a change to a series, with one radio button for each option. The chosen
 * scope lives in the inner component and reaches the owner through Enter or the Save button;
 * everything else ends in `onClose`. Confirming doesn't close the dialog, so the owner has to set
 * `isVisible` to false in `onConfirm`.
 */
import { type KeyboardEvent, useId, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { RecurrenceScope } from '../../../data/calendar/events/EventOperations';
import { CardMenu } from '../../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../../kit/menus/cardMenu/CardMenuTab';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { RadioButton } from '../../../kit/toggles/RadioButton';
import './RecurrenceOptionsModal.css';

/**
 * These are keys for `renderButton` and `onClick`, not the texts on the buttons, which are
 * translated.
 */
const footerButtonsOptions = ['Cancel', 'Save'] as const;

interface RecurrenceOptionsModalProps {
  isVisible: boolean;
  /** In the order in which they are shown. The first is selected. */
  options: readonly RecurrenceScope[];
  mode: 'update' | 'delete';
  onConfirm: (scope: RecurrenceScope) => void;
  onClose: () => void;
}

/** Asks which events of a series a change applies to. */
export function RecurrenceOptionsModal({ isVisible, onClose, ...props }: RecurrenceOptionsModalProps) {
  return (
    <BackdropModal isVisible={isVisible} preventPointerDown onClose={onClose}>
      <RecurrenceOptions key={props.options.join()} {...props} onClose={onClose} />
    </BackdropModal>
  );
}

function RecurrenceOptions({
  options,
  mode,
  onConfirm,
  onClose,
}: Omit<RecurrenceOptionsModalProps, 'isVisible'>) {
  const { formatMessage } = useI18n();
  // Unique for each dialog. A screen can render one for updates and one for deletions, and their
  // radio buttons must not form one group or share ids.
  const name = useId();
  // Read only on mounting. The `key` above is made from the options, such as "onlyThis,allEvents",
  // so a different list mounts this anew with its own first option selected. For an empty list the
  // scope is undefined, and nothing can be confirmed.
  const [scope, setScope] = useState(options[0]);
  const title = formatMessage(`_.calendar.${mode}ReccurenceModal.title`);
  const confirmOnEnter = (event: KeyboardEvent) => {
    // Other keys keep their usual effect, such as moving between the radio buttons.
    if (event.key !== 'Enter' || !scope) return;
    // The focus returns to the event at once, which the same press would then open.
    event.preventDefault();
    onConfirm(scope);
  };
  return (
    <CardMenu active="options" theme="settings">
      <CardMenuTab label="options">
        <CardMenuHeaderTab title={title} />
        <CardMenuBodyTab
          render={() => (
            <div
              className="RecurrenceOptionsModal"
              role="radiogroup"
              aria-label={title}
              onKeyDown={confirmOnEnter}
            >
              {options.map((option) => (
                <label key={option} htmlFor={name + option} className="RecurrenceOptionsModal__option">
                  <RadioButton
                    id={name + option}
                    name={name}
                    value={option}
                    selectedValue={scope}
                    onChange={setScope}
                  />
                  {formatMessage(`_.calendar.updateRecurringMode.${option}`)}
                </label>
              ))}
            </div>
          )}
        />
        <CardMenuButtonsBarFooterTab
          options={footerButtonsOptions}
          renderButton={(option) => formatMessage(option === 'Save' ? '_.buttons.save' : '_.buttons.cancel')}
          onClick={(option) => {
            // Without a scope, Save closes the dialog just as Cancel does.
            if (option === 'Save' && scope) onConfirm(scope);
            else onClose();
          }}
        />
      </CardMenuTab>
    </CardMenu>
  );
}
