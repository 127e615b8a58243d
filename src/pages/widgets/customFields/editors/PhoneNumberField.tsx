import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { CountrySelect } from '../../../kit/fields/phone/CountrySelect';
import { getInitialCountryCode } from '../../../kit/fields/phone/getInitialCountryCode';
import { TextField } from '../../../kit/fields/TextField';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import {
  changePhoneCountry,
  formatPhoneNumber,
  openPhoneNumber,
  type PhoneEdit,
  typePhoneNumber,
} from './phoneNumbers';

/** Closing the popover commits the number, unless it is invalid. */
export function PhoneNumberField({ value, updateTime, onChange, ...frame }: FieldEditorProps<string>) {
  const { formatMessage } = useI18n();
  const [edited, setEdited] = useState<PhoneEdit | null>(null);
  const [hasTyped, setHasTyped] = useState(false);
  /** The update time of the number that the user started from. */
  const [startTime, setStartTime] = useState(updateTime);
  if (!edited && startTime !== updateTime) setStartTime(updateTime);
  const opened = openPhoneNumber(value ?? '', getInitialCountryCode());
  const edit = edited ?? opened;

  const commit = () => {
    setEdited(null);
    setHasTyped(false);
    // The input is empty for a number that the library can't read. Only the user's typing may erase it.
    if (value && (!edited || (!opened.value && !hasTyped))) return;
    const outdatedTime = startTime === updateTime ? undefined : (startTime ?? 0);
    if (!edit.phoneNumber) onChange(null, outdatedTime);
    else if (edit.isValid && edit.phoneNumber !== value) onChange(edit.phoneNumber, outdatedTime);
  };
  const label = formatMessage('_.placeholders.phoneNumber');
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Phone}
      text={(value && formatPhoneNumber(value, getInitialCountryCode())) || ''}
      isEmpty={!value}
      onClose={commit}
    >
      {(close) => (
        <FieldForm onSubmit={close}>
          <TextField
            type="tel"
            className={edit.isValid ? undefined : 'FieldForm__invalidInput'}
            aria-label={label}
            placeholder={label}
            value={edit.value}
            onChange={(text) => {
              setHasTyped(true);
              setEdited(typePhoneNumber(edit, text));
            }}
            autoFocus
            privateInSessionReplay
            startElement={
              <CountrySelect
                value={edit.countryCode}
                onChange={(country) => setEdited(changePhoneCountry(edit, country))}
              />
            }
          />
        </FieldForm>
      )}
    </PopoverField>
  );
}
