/*
 * Maps what a question asks for to an icon and a translated name. In both lookups a given custom
 * field wins over the question's type, so its own type decides the icon and its own name is shown.
 */
import { Calendar, Clipboard, Hash, Paperclip } from 'lucide-react';
import type { ComponentType, SVGProps } from 'react';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardFormFieldType } from '../../../../../model/config/BOARD_FORM_FIELD_TYPES';
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { FIELD_TYPE_ICONS } from '../../../../widgets/customFields/fieldTypeIcons';

type Icon = ComponentType<SVGProps<SVGSVGElement>>;

/**
 * A complete `Record`, so a new field type doesn't compile until it has a label.
 */
const LABELS: Readonly<Record<BoardFormFieldType, MessageId>> = {
  dueDate: 'BoardFormEditor.form.dueDateFieldLabel',
  startDate: 'BoardFormEditor.form.startDateFieldLabel',
  note: 'BoardFormEditor.form.noteFieldLabel',
  tags: 'BoardFormEditor.form.tagsFieldLabel',
  files: 'BoardFormEditor.form.filesFieldLabel',
  customField: 'BoardFormEditor.form.customFieldFieldLabel',
  name: 'BoardFormEditor.form.nameFieldLabel',
};

/**
 * Partial, because the name has no icon, and neither has a custom field question whose record is
 * missing.
 */
const ICONS: Readonly<Partial<Record<BoardFormFieldType, Icon>>> = {
  dueDate: Calendar,
  startDate: Calendar,
  note: Clipboard,
  tags: Hash,
  files: Paperclip,
};

type QuestionKind = Pick<BoardFormField, 'field'> & { readonly customField?: CustomFieldRecord | undefined };

export function getQuestionIcon({ field, customField }: QuestionKind): Icon | undefined {
  return customField ? FIELD_TYPE_ICONS[customField.type] : ICONS[field];
}

/** Returns a function that names what a question fills: a property of the card or a custom field. */
export function useQuestionKindName(): (kind: QuestionKind) => string {
  const { formatMessage } = useI18n();
  // The generic custom field label appears only without a record, for example after the field's
  // deletion. An empty field name is kept, since `??` replaces just null and undefined.
  return ({ field, customField }) => customField?.name ?? formatMessage(LABELS[field]);
}
