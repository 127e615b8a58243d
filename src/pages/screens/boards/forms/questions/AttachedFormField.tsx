/*
 * Renders one form question in two states, chosen by `isExpanded`, which the parent owns: a
 * preview with a toggle button, or an editor. Each state is a component of its own, so expanding
 * mounts the editor afresh, and its opening time and preset check start anew. Edits leave at once
 * as partial changes through `onChange`, with no draft kept here. A click outside or Escape merely
 * reports the collapse through `onExpandChange`.
 */
import { GripVertical, Trash2 } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../../i18n/useI18n';
import type { CustomFieldRecord } from '../../../../../model/records/CustomFieldRecord';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { DynamicTextArea } from '../../../../kit/fields/DynamicTextArea';
import { TextField, type TextFieldHandle } from '../../../../kit/fields/TextField';
import { useOutSideEvent } from '../../../../kit/overlays/useOutSideEvent';
import { TaskItemCheckbox } from '../../../../widgets/checkbox/TaskItemCheckbox';
import { BoardFormFieldPreview } from './BoardFormFieldPreview';
import { useQuestionKindName } from './questionKinds';
import './AttachedFormField.css';

/** A pointer-down would collapse the row before the click, and move the clicked element away. */
const CLICK = ['click'] as const;

interface AttachedFormFieldProps {
  field: BoardFormField;
  /** Undefined if the question isn't for a custom field, or if the field has been deleted. */
  customField?: CustomFieldRecord | undefined;
  isExpanded: boolean;
  onExpandChange: (isExpanded: boolean) => void;
  /**
   * Receives just the changed keys, such as `{ alias }`, so the caller has to merge them into the
   * question.
   */
  onChange: (changes: Partial<BoardFormField>) => void;
  /** Omit both for the question that every form has. */
  onRemove?: (() => void) | undefined;
  /**
   * Its presence brings up the move handle, which the collapsed row alone has.
   */
  onMoveKeyDown?: ((event: KeyboardEvent) => void) | undefined;
}

/** A question as visitors see it. A click opens its editor. */
export function AttachedFormField({ isExpanded, ...props }: AttachedFormFieldProps) {
  return isExpanded ? <ExpandedFormField {...props} /> : <CollapsedFormField {...props} />;
}

type StateProps = Omit<AttachedFormFieldProps, 'isExpanded'>;

/**
 * The preview is inert and hidden from assistive technology, so the toggle's label has to carry
 * the question's name. If the alias is empty, both show the kind name instead.
 */
function CollapsedFormField({ field, customField, onExpandChange, onMoveKeyDown }: StateProps) {
  const { formatMessage } = useI18n();
  const kindName = useQuestionKindName()({ field: field.field, customField });
  return (
    <div className="AttachedFormField" data-question={field.id}>
      <BareButton
        className="AttachedFormField__toggle"
        aria-label={field.alias || kindName}
        aria-expanded={false}
        onClick={() => onExpandChange(true)}
      />
      {onMoveKeyDown && (
        <IconButton
          size="small"
          className="AttachedFormField__handle"
          aria-label={formatMessage('SectionsTooltip.move')}
          onKeyDown={onMoveKeyDown}
        >
          <GripVertical className="u-small-icon" aria-hidden />
        </IconButton>
      )}
      <div className="AttachedFormField__shown" aria-hidden inert>
        <strong dir="auto" className={field.alias ? undefined : 'AttachedFormField__missing'}>
          {field.alias || kindName}
          {field.required && <i> *</i>}
        </strong>
        {field.description && <small dir="auto">{field.description}</small>}
        <BoardFormFieldPreview field={field} customField={customField} />
      </div>
    </div>
  );
}

/**
 * Without `onRemove` the header offers neither deletion nor the required checkbox, so such a
 * question keeps its `required` value.
 */
function ExpandedFormField({ field, customField, onExpandChange, onChange, onRemove }: StateProps) {
  const { formatMessage } = useI18n();
  const kindName = useQuestionKindName()({ field: field.field, customField });
  const root = useRef<HTMLDivElement>(null);
  const alias = useRef<TextFieldHandle>(null);
  // Kept in state so that a re-render doesn't move it. It shares its clock with the `timeStamp` of
  // events: a click stamped 1200 that mounts the editor at 1204 is ignored, while one stamped 3000
  // collapses it.
  const [openedAt] = useState(() => performance.now());
  // Fixed at mounting, because the alias changes while the user types. A live comparison would
  // select the whole text again as soon as it happened to equal the kind name, and the next key
  // would erase it.
  const [isPreset] = useState(field.alias === kindName);
  useOutSideEvent(CLICK, root, ({ timeStamp }) => {
    // The click that opened the editor arrives here too.
    if (timeStamp > openedAt) onExpandChange(false);
  });

  useEffect(() => {
    // 'nearest' doesn't scroll if the editor is already in view.
    root.current?.scrollIntoView({ block: 'nearest' });
    // What the user types replaces the preset text.
    if (isPreset) alias.current?.select();
  }, [isPreset]);

  const collapseOnEscape = (event: KeyboardEvent) => {
    // During composition Escape belongs to the input method, which uses it to cancel the
    // unfinished text.
    if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
    // Otherwise the key would also close the dialog.
    event.preventDefault();
    // Read before the collapse, because React clears the ref when the editor unmounts.
    const parent = root.current?.parentElement;
    // Flushed at once so that the collapsed row's toggle exists when the next line looks for it.
    // Otherwise the focus would be lost along with the text field. The query takes the first
    // toggle under the parent, so each row needs a parent of its own.
    flushSync(() => onExpandChange(false));
    parent?.querySelector<HTMLElement>('.AttachedFormField__toggle')?.focus();
  };
  // Undefined for card properties and deleted fields, whose header is the kind name alone. For a
  // custom field the kind name is the field's own name, so the type is added in parentheses.
  const typeTitle = customField && formatMessage(`_.customFields.field.${customField.type}.title`);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys of the controls inside
    <div
      ref={root}
      className="AttachedFormField AttachedFormField--isExpanded"
      data-question={field.id}
      onKeyDown={collapseOnEscape}
    >
      <header className="AttachedFormField__header">
        <span className="u-cut">{typeTitle ? `${kindName} (${typeTitle})` : kindName}</span>
        {onRemove && (
          <>
            {/* biome-ignore lint/a11y/noLabelWithoutControl: the checkbox is a button, which a label can name */}
            <label className="AttachedFormField__required">
              <TaskItemCheckbox
                size="small"
                checked={field.required}
                aria-label={formatMessage('BoardFormEditor.form.requiredFieldLabel')}
                onClick={(required) => onChange({ required })}
              />
              {formatMessage('BoardFormEditor.form.requiredFieldLabel')}
            </label>
            <IconButton aria-label={formatMessage('_.buttons.delete')} onClick={onRemove}>
              <Trash2 aria-hidden />
            </IconButton>
          </>
        )}
      </header>
      <TextField
        ref={alias}
        autoFocus
        value={field.alias}
        placeholder={formatMessage('BoardFormEditor.form.fieldAliasPlaceholder')}
        aria-label={formatMessage('BoardFormEditor.form.fieldAliasPlaceholder')}
        onChange={(alias) => onChange({ alias })}
      />
      <DynamicTextArea
        className="AttachedFormField__description"
        value={field.description ?? ''}
        placeholder={formatMessage('BoardFormEditor.form.fieldDescriptionPlaceholder')}
        aria-label={formatMessage('BoardFormEditor.form.fieldDescriptionPlaceholder')}
        onChange={(description) => onChange({ description })}
      />
      <BoardFormFieldPreview
        field={field}
        customField={customField}
        onPlaceholderChange={(placeholder) => onChange({ placeholder })}
      />
    </div>
  );
}
