import { Fragment, type KeyboardEvent, useId, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { DesktopKeyCapture } from '../../../model/hotkey/DesktopPreferencesUtils';
import { captureKey } from './captureKey';
import './PreferencesKeyCapture.css';

type Keys = readonly DesktopKeyCapture[];

interface PreferencesKeyCaptureProps {
  /** The ID of the element that names the field. */
  labelId: string;
  /** Shown while the field is not recording. */
  keys: Keys;
  isMac: boolean;
  disabled: boolean;
  onKeysChange: (keys: Keys) => void;
}

/** Records a key combination. A click or Enter starts recording, and releasing any key ends it. */
export function PreferencesKeyCapture({
  labelId,
  keys,
  isMac,
  disabled,
  onKeysChange,
}: PreferencesKeyCaptureProps) {
  const id = useId();
  const [recordedKeys, setRecordedKeys] = useState<Keys | null>(null);
  if (disabled && recordedKeys) setRecordedKeys(null);

  const handleKeyDown = (event: KeyboardEvent) => {
    // Enter starts recording only when it is released, because that release would end the recording.
    if (recordedKeys || event.key === 'Enter') event.preventDefault();
    const key = captureKey(event, isMac);
    if (!recordedKeys || !key) return;
    const isRecorded = recordedKeys.some(
      ({ keyEventCode, displayText }) => keyEventCode === key.keyEventCode || displayText === key.displayText,
    );
    if (!isRecorded) setRecordedKeys([...recordedKeys, key]);
  };

  const handleKeyUp = (event: KeyboardEvent) => {
    if (recordedKeys) {
      // Releasing Space would otherwise click the button and start another recording.
      event.preventDefault();
      onKeysChange(recordedKeys);
      setRecordedKeys(null);
    } else if (event.key === 'Enter') setRecordedKeys([]);
  };

  const shownKeys = recordedKeys ?? keys;
  return (
    <button
      id={id}
      type="button"
      className="PreferencesKeyCapture"
      aria-labelledby={`${labelId} ${id}`}
      aria-pressed={recordedKeys !== null}
      disabled={disabled}
      onClick={() => setRecordedKeys(recordedKeys ?? [])}
      onKeyDown={handleKeyDown}
      onKeyUp={handleKeyUp}
      onBlur={() => setRecordedKeys(null)}
    >
      {shownKeys.length === 0 && <FormattedMessage id="PreferencesKeyCapture.prompt" />}
      {shownKeys.map(({ keyEventCode, displayText }, index) => (
        <Fragment key={keyEventCode}>
          {index > 0 && '+'}
          <kbd>{displayText}</kbd>
        </Fragment>
      ))}
    </button>
  );
}
