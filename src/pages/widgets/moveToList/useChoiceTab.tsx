import { type ReactElement, type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { PickerRows } from './PickerFrame';
import { PickerRow } from './PickerRow';

const FOOTER_OPTIONS = ['confirm'];

interface ChoiceTabOptions<Choice> {
  /** The name of the page in its `PickerFrame`. */
  label: string;
  title: ReactNode;
  choices: readonly Choice[];
  /** Whether the confirmed choice is being carried out. */
  isBusy?: boolean | undefined;
  /** Omitted for the first page. */
  onBack?: (() => void) | undefined;
  onConfirm: (choice: Choice) => void;
}

/**
 * Returns a page of a `PickerFrame` on which the user chooses a record and confirms the choice. This is a hook because
 * a `CardMenu` reads the props of the pages among its children.
 */
export function useChoiceTab<Choice extends { readonly id: string; readonly name: string | null }>({
  label,
  title,
  choices,
  isBusy = false,
  onBack,
  onConfirm,
}: ChoiceTabOptions<Choice>): ReactElement {
  const { formatMessage } = useI18n();
  const [chosenId, setChosenId] = useState<string | null>(null);
  // The chosen record may have been deleted meanwhile.
  const chosen = choices.find(({ id }) => id === chosenId);
  const goBack = () => {
    setChosenId(null);
    onBack?.();
  };
  return (
    <CardMenuTab label={label}>
      <CardMenuHeaderTab
        type={onBack && 'BACK'}
        title={title}
        disabled={isBusy}
        loading={isBusy}
        onClick={onBack && goBack}
      />
      <CardMenuBodyTab
        render={() => (
          <PickerRows takesFocus>
            {choices.map(({ id, name }) => (
              <PickerRow
                key={id}
                name={name}
                selected={id === chosenId}
                disabled={isBusy}
                onClick={({ detail }) => {
                  // A second Enter confirms the choice, but a double click doesn't.
                  const isKeyPress = detail === 0;
                  if (chosen?.id === id && isKeyPress) onConfirm(chosen);
                  else setChosenId(id);
                }}
              />
            ))}
          </PickerRows>
        )}
      />
      <CardMenuButtonsBarFooterTab
        options={FOOTER_OPTIONS}
        disabledOptions={!chosen || isBusy ? FOOTER_OPTIONS : []}
        renderButton={() => formatMessage('_.buttons.confirm')}
        onClick={() => chosen && onConfirm(chosen)}
      />
    </CardMenuTab>
  );
}
