/*
 * Provides the shared layout for dialogs that edit settings: a title, a fieldset with the rows,
 * and a footer below it. The caller owns the values and the request and passes only the busy flag,
 * which disables the fieldset and, after a delay, covers it with a spinner. SettingRow places a
 * label beside any control, and SwitchRow builds on it for the common case of a switch.
 */
import type { ReactNode } from 'react';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Switch, type SwitchProps } from '../../../kit/toggles/Switch';
import './BoardSettingsForm.css';

/** How long, in milliseconds, a request may run before a spinner covers the settings. */
const SPINNER_DELAY = 700;

interface BoardSettingsFormProps {
  title: ReactNode;
  /** Disables the settings. */
  isBusy: boolean;
  /**
   * Rendered outside the fieldset, so isBusy doesn't reach it; the caller has to disable its own
   * buttons.
   */
  footer: ReactNode;
  children: ReactNode;
}

/** The content of a dialog that edits several settings and saves them together. */
export function BoardSettingsForm({ title, isBusy, footer, children }: BoardSettingsFormProps) {
  // A disabled fieldset disables the native controls inside it, so rows need no busy prop. The
  // delay keeps the spinner from flashing: a request that takes 300 ms shows none, one that takes
  // 2 seconds shows it after 700 ms.
  return (
    <div className="BoardSettingsForm">
      <CardModalContent>
        <CardModalContentHeader>
          <span className="u-cut">{title}</span>
        </CardModalContentHeader>
        <CardModalContentBody>
          <fieldset className="BoardSettingsForm__settings" disabled={isBusy}>
            {children}
            {isBusy && (
              <Delayed ms={SPINNER_DELAY}>
                <div className="BoardSettingsForm__overlay">
                  <LoadingSpinnerIcon size="medium" />
                </div>
              </Delayed>
            )}
          </fieldset>
          {footer}
        </CardModalContentBody>
      </CardModalContent>
    </div>
  );
}

interface SettingRowProps {
  label: string;
  note?: string | undefined;
  /** Adds a divider above the row. */
  withDivider?: boolean | undefined;
  children: ReactNode;
}

/** The control must have `label` as its accessible name. */
export function SettingRow({ label, note, withDivider, children }: SettingRowProps) {
  // React would write false as the attribute value "false", so it is turned into undefined, which
  // leaves the attribute out.
  return (
    <div className="BoardSettingsForm__row" data-with-divider={withDivider || undefined}>
      <div className="BoardSettingsForm__label">
        {label}
        {note && <small>{note}</small>}
      </div>
      {children}
    </div>
  );
}

/**
 * Takes no disabled prop, since the surrounding fieldset handles that. The label element encloses
 * the whole row, so the text and the note belong to the click area, while the switch still gets
 * the label as its own name.
 */
export function SwitchRow({
  label,
  note,
  ...switchProps
}: Pick<SettingRowProps, 'label' | 'note'> & Pick<SwitchProps, 'checked' | 'onChange'>) {
  return (
    <label>
      <SettingRow label={label} note={note}>
        <Switch {...switchProps} label={label} />
      </SettingRow>
    </label>
  );
}
