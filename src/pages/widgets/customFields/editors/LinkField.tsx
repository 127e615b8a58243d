import { ExternalLink } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TextField } from '../../../kit/fields/TextField';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import type { FieldEditorProps, LinkValue } from './FieldEditorProps';
import { FieldForm } from './FieldForm';
import { PopoverField } from './PopoverField';
import { isWebAddress, toAbsoluteUrl } from './webAddress';

export function LinkField({ value, onChange, ...frame }: FieldEditorProps<LinkValue>) {
  const { formatMessage } = useI18n();
  return (
    <PopoverField
      {...frame}
      type={CustomFieldType.Link}
      text={value?.title ?? ''}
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
      {(close) => (
        <LinkForm
          key={value?.url}
          url={value?.url ?? ''}
          onSave={(url) => {
            onChange(url ? { title: url, url } : null);
            close();
          }}
        />
      )}
    </PopoverField>
  );
}

function LinkForm({ url, onSave }: { url: string; onSave: (url: string) => void }) {
  const { formatMessage } = useI18n();
  const [text, setText] = useState(url);
  const isValid = isWebAddress(text);
  return (
    <FieldForm onSubmit={() => onSave(text)}>
      <TextField
        type="url"
        className={isValid ? undefined : 'FieldForm__invalidInput'}
        aria-label={formatMessage('_.customFields.field.LINK.title')}
        placeholder="https://..."
        value={text}
        onChange={setText}
        autoFocus
        privateInSessionReplay
      />
      <ConfirmDialogButton theme="primary" disabled={text !== '' && !isValid} onClick={() => onSave(text)}>
        {formatMessage('_.buttons.save')}
      </ConfirmDialogButton>
    </FieldForm>
  );
}
