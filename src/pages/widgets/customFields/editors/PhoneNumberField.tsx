/*
 * Edits a phone number in a popover, together with its country. What the popover shows is the
 * user's edit or, before there is one, a state derived from the kept draft or the stored number.
 * Typing and choosing a country each replace the whole edit, and closing the popover decides
 * whether it is saved, kept as a draft or dropped.
 */
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { CountrySelect } from '../../../kit/fields/phone/CountrySelect';
import { getInitialCountryCode } from '../../../kit/fields/phone/getInitialCountryCode';
import {
  changePhoneCountry,
  formatPhoneNumber,
  openPhoneNumber,
  type PhoneEdit,
  typePhoneNumber,
} from '../../../kit/fields/phone/phoneNumbers';
import { TextField, type TextFieldHandle } from '../../../kit/fields/TextField';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { useFieldDraft } from './useFieldDraft';
import { useOutdatedTime } from './useOutdatedTime';

/** Closing the popover saves the number. An invalid one isn't saved, but stays until the user corrects it. */
export function PhoneNumberField({
  value,
  updateTime,
  onChange,
  draftKey,
  ...frame
}: FieldEditorProps<string>) {
  const { formatMessage } = useI18n();
  // Null until the user changes something, so that merely opening and closing the popover can be
  // told from an edit.
  const [edited, setEdited] = useState<PhoneEdit | null>(null);
  // Choosing a country doesn't set this, because it also creates an edit but says nothing about an
  // empty input.
  const [hasTyped, setHasTyped] = useState(false);
  const numberRef = useRef<TextFieldHandle>(null);
  // The start time stands still while there is an edit, so a number stored by somebody else in the
  // meantime can be noticed on saving.
  const outdatedTime = useOutdatedTime(edited !== null, updateTime);
  const [unsaved, keep] = useFieldDraft<PhoneEdit>(draftKey, value, (draft) => draft.value);
  // A draft comes before the stored number, so the popover reopens with the text that still has to
  // be corrected.
  const opened = unsaved ?? openPhoneNumber(value ?? '', getInitialCountryCode());
  const edit = edited ?? opened;

  const commit = () => {
    // Both resets come before the early return, so the next opening starts afresh. The edit of
    // this render is still at hand below.
    setEdited(null);
    setHasTyped(false);
    // The input is empty for a number that the library can't read. Only the user's typing may erase it.
    if (value && (!edited || (!opened.value && !hasTyped))) return;
    // Blank text doesn't count as invalid. It goes on and is saved as null.
    const isInvalid = !!edit.value.trim() && !edit.isValid;
    // Passing null also removes an older draft once the number is valid or deleted.
    keep(isInvalid ? edit : null);
    if (isInvalid || edit.phoneNumber === value) return;
    onChange(edit.phoneNumber || null, outdatedTime);
  };
  const label = formatMessage('_.placeholders.phoneNumber');
  return (
    <PopoverField
      {...frame}
      isTyped
      type={CustomFieldType.Phone}
      // A number that the library doesn't know, for example from a form, is shown as it is stored.
      text={unsaved?.value ?? (value ? (formatPhoneNumber(value, getInitialCountryCode()) ?? value) : '')}
      isEmpty={!value || unsaved !== null}
      onClose={commit}
    >
      {(close) => (
        <FieldForm onSubmit={close}>
          <TextField
            ref={numberRef}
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
                numberRef={numberRef}
                onChange={(country) => setEdited(changePhoneCountry(edit, country))}
              />
            }
          />
        </FieldForm>
      )}
    </PopoverField>
  );
}
