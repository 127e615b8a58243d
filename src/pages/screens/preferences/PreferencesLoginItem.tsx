import { useEffect, useId, useState } from 'react';
import { logError } from '../../../base/logError';
import { useI18n } from '../../../i18n/useI18n';
import { TogglePicker } from '../../kit/toggles/TogglePicker';

interface PreferencesLoginItemProps {
  /** Resolves to the system's setting, after changing it if a value is given. */
  openAtLogin: (isOn?: boolean) => Promise<boolean>;
}

const logFailure = logError.bound('PreferencesLoginItem');

/** The "Launch on login" row. Other systems have it in the tray's menu, but macOS has no tray icon. */
export function PreferencesLoginItem({ openAtLogin }: PreferencesLoginItemProps) {
  const { formatMessage } = useI18n();
  const labelId = useId();
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    openAtLogin().then(setIsOn, logFailure);
  }, [openAtLogin]);

  return (
    <section className="PreferencesPanel__row" aria-labelledby={labelId}>
      <h2 id={labelId}>{formatMessage('PreferencesLoginItem.title')}</h2>
      <TogglePicker
        label={formatMessage('PreferencesLoginItem.title')}
        options={[
          { value: true, label: formatMessage('_.toggle-on-off.on') },
          { value: false, label: formatMessage('_.toggle-on-off.off') },
        ]}
        value={isOn}
        onChange={(value) => openAtLogin(value).then(setIsOn, logFailure)}
      />
    </section>
  );
}
