/*
 * Draws the input of one question without taking an answer. Deleted custom fields, progress and
 * rating return early with a display of their own, so the rest deals with inputs made of an icon
 * and a text. That rest becomes a real text control when `onPlaceholderChange` is given, and a
 * plain span otherwise.
 */
import { ChevronDown } from 'lucide-react';
import { useI18n } from '../../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { DynamicTextArea } from '../../../../kit/fields/DynamicTextArea';
import { TextField } from '../../../../kit/fields/TextField';
import { classNames } from '../../../../kit/utils/classNames';
import { ProgressField } from '../../../../widgets/customFields/editors/ProgressField';
import { Stars } from '../../../../widgets/customFields/editors/Stars';
import { getQuestionIcon } from './questionKinds';
import './BoardFormFieldPreview.css';

/**
 * Goes into a disabled field whose change handler does nothing, so it is never stored.
 */
const SAMPLE_PROGRESS = 45;

interface BoardFormFieldPreviewProps {
  field: BoardFormField;
  /** Undefined if the question isn't for a custom field, or if the field has been deleted. */
  customField?: CustomFieldRecord | undefined;
  /** Makes the placeholder editable. */
  onPlaceholderChange?: ((placeholder: string) => void) | undefined;
}

/** Shows the empty input in which a visitor will answer the question. */
export function BoardFormFieldPreview({
  field,
  customField,
  onPlaceholderChange,
}: BoardFormFieldPreviewProps) {
  const { formatMessage } = useI18n();
  // Caught first, because the optional chaining below would otherwise fall through to an ordinary
  // text input for a field that is gone.
  if (field.field === 'customField' && !customField) {
    return (
      <span className="BoardFormFieldPreview__deleted">
        {formatMessage('BoardFormEditor.form.customFieldDeleted')}
      </span>
    );
  }
  // Progress and rating show no placeholder, so `onPlaceholderChange` has no effect on them.
  if (customField?.type === CustomFieldType.Progress) {
    return <ProgressField label={field.alias} value={SAMPLE_PROGRESS} disabled onChange={() => {}} />;
  }
  if (customField?.type === CustomFieldType.Rating) {
    return (
      <span className="BoardFormFieldPreview__stars">
        <Stars count={0} />
      </span>
    );
  }

  // Undefined for the name, which has no icon; then nothing is drawn before the text.
  const Icon = getQuestionIcon({ field: field.field, customField });
  const icon = Icon && <Icon className="u-small-icon" aria-hidden />;
  const hint = formatMessage('BoardFormEditor.form.editPlaceholder');
  // If no placeholder is set, the editors show the hint in its place, while the plain preview does
  // so just for files and otherwise stays empty.
  const text = field.placeholder ?? '';
  const isNote = field.field === 'note';
  const isFiles = field.field === 'files';
  const uploadButton = isFiles && (
    <span className="BoardFormFieldPreview__upload">{formatMessage('BoardFormEditor.form.uploadFile')}</span>
  );
  // The question's placeholder is the value being edited here, and the hint is the placeholder of
  // that editor.
  const editorProps = {
    value: text,
    placeholder: hint,
    'aria-label': hint,
    onChange: onPlaceholderChange,
  };
  if (onPlaceholderChange) {
    return isNote ? (
      <DynamicTextArea {...editorProps} icon={icon} className="BoardFormFieldPreview__note" />
    ) : (
      <TextField {...editorProps} startElement={icon} endElement={uploadButton} />
    );
  }
  return (
    <span
      className={classNames(
        'BoardFormFieldPreview',
        isNote && 'BoardFormFieldPreview__note',
        isFiles && 'BoardFormFieldPreview--isFiles',
      )}
    >
      {icon}
      <span className="u-cut" dir="auto">
        {text || (isFiles && hint)}
      </span>
      {customField?.type === CustomFieldType.Dropdown && (
        <ChevronDown className="BoardFormFieldPreview__chevron u-small-icon" aria-hidden />
      )}
      {uploadButton}
    </span>
  );
}
