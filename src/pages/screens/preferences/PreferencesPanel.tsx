/*
 * Shows the on/off switch and the key field of the global shortcut, and keeps both settings in
 * `storage`. They are read once, on the first render. After that, each change is written to the
 * store and to the state together, so that the view matches what is stored. The key field records
 * on its own and hands over its keys on release, and the panel decides whether they are accepted.
 */
import { Keyboard } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import {
  type DesktopKeyCapture,
  DesktopPreferencesUtils,
} from '../../../model/hotkey/DesktopPreferencesUtils';
import { TogglePicker } from '../../kit/toggles/TogglePicker';
import { PreferencesKeyCapture } from './PreferencesKeyCapture';
import './PreferencesPanel.css';

/**
 * Only two methods of the store are required, so a small object around a map is enough in tests.
 */
interface PreferencesPanelProps {
  /** The settings store. The main process watches it and registers the shortcut. */
  storage: Pick<Storage, 'getItem' | 'setItem'>;
  /**
   * Decides how recorded keys are labelled, and whether the Meta key can be part of a shortcut.
   */
  isMac: boolean;
  /** Further sections. */
  children?: ReactNode;
}

/** The content of the preferences window: the global shortcut of the new-task window. */
export function PreferencesPanel({ storage, isMac, children }: PreferencesPanelProps) {
  const { formatMessage } = useI18n();
  const toggleLabelId = useId();
  // The key field joins this heading with its own text to form its accessible name, so the current
  // shortcut is announced as well.
  const keysLabelId = useId();
  // Passed as functions so that the store is read on the first render only. Later changes made to
  // the store elsewhere don't show up here.
  const [hotkey, setHotkey] = useState(() => DesktopPreferencesUtils.getNewTaskHotkey(storage));
  const [isOn, setIsOn] = useState(() => DesktopPreferencesUtils.getNewTaskToggleHotkey(storage));

  const saveToggle = (value: boolean) => {
    DesktopPreferencesUtils.setNewTaskToggleHotkey(storage, value);
    setIsOn(value);
  };

  // Refused keys leave both the store and the state as they were. The field has dropped its
  // recording by then and shows the previous shortcut again: after Escape alone, it goes back to
  // "alt+control+a".
  const saveHotkey = (keys: readonly DesktopKeyCapture[]) => {
    if (!DesktopPreferencesUtils.isValidNewTaskHotkey(keys)) return;
    DesktopPreferencesUtils.setNewTaskHotkey(storage, keys);
    setHotkey(keys);
  };

  return (
    <main className="PreferencesPanel">
      <span className="PreferencesPanel__icon">
        <Keyboard aria-hidden />
      </span>
      <section aria-labelledby={toggleLabelId}>
        <div className="PreferencesPanel__row">
          <h1 id={toggleLabelId}>{formatMessage('_.electron-preferences.enableHotkey.title')}</h1>
          <TogglePicker
            label={formatMessage('_.electron-preferences.enableHotkey.title')}
            options={[
              { value: true, label: formatMessage('_.toggle-on-off.on') },
              { value: false, label: formatMessage('_.toggle-on-off.off') },
            ]}
            value={isOn}
            onChange={saveToggle}
          />
        </div>
        <p>{formatMessage('_.electron-preferences.enableHotkey.summary')}</p>
      </section>
      <section className="PreferencesPanel__row">
        <h2 id={keysLabelId}>{formatMessage('_.electron-preferences.assignHotkey.title')}</h2>
        <PreferencesKeyCapture
          labelId={keysLabelId}
          keys={hotkey}
          isMac={isMac}
          disabled={!isOn}
          onKeysChange={saveHotkey}
        />
      </section>
      {children}
    </main>
  );
}
