/*
 * Edits a web address in a popover and offers a button that opens the stored one. What the input
 * shows comes from the current edit, then from a kept draft, then from the stored value. Both
 * Enter and the save button only mark the edit as submitted and close the popover. The commit on
 * closing then decides whether to save the text or keep it as a draft.
 */
import { identity } from 'es-toolkit';
import { ExternalLink } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TextField } from '../../../kit/fields/TextField';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import type { FieldEditorProps, LinkValue } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { useFieldDraft } from './useFieldDraft';
import { useOutdatedTime } from './useOutdatedTime';
import { isWebAddress, toAbsoluteUrl } from './webAddress';

/**
 * Closing the popover saves the address. One that looks invalid is saved only by Enter, and is otherwise still there
 * when the popover opens again.
 */
export function LinkField({ value, updateTime, onChange, draftKey, ...frame }: FieldEditorProps<LinkValue>) {
  const { formatMessage } = useI18n();
  // Null means that nothing has been typed since the popover was last closed. An empty string is
  // an edit, so deleting all the text doesn't bring the stored address back.
  const [edited, setEdited] = useState<string | null>(null);
  const [unsaved, keep] = useFieldDraft<string>(draftKey, value, identity);
  const outdatedTime = useOutdatedTime(edited !== null, updateTime);
  // A ref rather than state, because the commit that closing triggers must see the new value
  // without waiting for a render.
  const isSubmitted = useRef(false);
  const storedUrl = value?.url ?? '';
  const text = edited ?? unsaved ?? storedUrl;
  // Copied addresses often have a space at the end.
  const address = text.trim();
  // An empty address can be saved as well, which removes the link.
  const canSave = !address || isWebAddress(address);

  const commit = () => {
    const isSaved = canSave || isSubmitted.current;
    // Reset on each commit. Otherwise one Enter would also force the next invalid address to be
    // saved when the popover is merely dismissed.
    isSubmitted.current = false;
    setEdited(null);
    // Text that isn't saved is kept as typed, with its spaces. Saving drops the draft.
    keep(isSaved ? null : text);
    // Closing without a change commits nothing. A new address also becomes the title, replacing
    // the one stored before.
    if (isSaved && address !== storedUrl)
      onChange(address ? { title: address, url: address } : null, outdatedTime);
  };
  return (
    <PopoverField
      {...frame}
      isTyped
      type={CustomFieldType.Link}
      text={unsaved ?? value?.title ?? ''}
      isEmpty={!value || unsaved !== null}
      onClose={commit}
      accessory={
        value && (
          <IconButton
            aria-label={formatMessage('_.buttons.open')}
            onClick={() => openWebUrl(toAbsoluteUrl(value.url))}
          >
            <ExternalLink className="u-small-icon" aria-hidden />
          </IconButton>
        )
      }
    >
      {(close) => {
        const submit = () => {
          // Must come before closing, since the commit reads it. The button is disabled for an
          // address that can't be saved, so only Enter gets such an address through.
          isSubmitted.current = true;
          close();
        };
        return (
          <FieldForm onSubmit={submit}>
            <TextField
              type="url"
              dir="ltr"
              className={isWebAddress(address) ? undefined : 'FieldForm__invalidInput'}
              aria-label={formatMessage('_.customFields.field.LINK.title')}
              placeholder="https://..."
              value={text}
              onChange={setEdited}
              autoFocus
              privateInSessionReplay
            />
            <ConfirmDialogButton theme="primary" disabled={!canSave} onClick={submit}>
              {formatMessage('_.buttons.save')}
            </ConfirmDialogButton>
          </FieldForm>
        );
      }}
    </PopoverField>
  );
}
