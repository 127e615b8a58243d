/*
 * Shows a section's name as plain text or as a field that saves in place. The field edits a draft
 * held by `useDeferUpdate`, which gets the stored name and its update time and passes valid text
 * on to `saveText`.
 */
import { memo, useRef } from 'react';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useSyncSaveText } from '../../../data/store/useSyncSaveText';
import { isSectionNameValid } from '../../../data/updates/nameRules';
import { useDeferUpdate } from '../../../kit/fields/useDeferUpdate';
import { leaveField, NAME_FRAME_PROPS } from '../../../kit/focus/fieldFrame';
import { SectionTitle } from './SectionTitle';
import './StoredSectionTitle.css';

interface StoredSectionTitleProps {
  model: SectionRecord;
  isEditable: boolean;
  /** Moves the focus on Escape. By default, the frame around the field gets it, as on Enter. */
  onEscape?: (() => void) | undefined;
}

/** The name of an existing section, which editors can change in place. */
export const StoredSectionTitle = memo(function StoredSectionTitle({
  model,
  isEditable,
  onEscape,
}: StoredSectionTitleProps) {
  // The draft and its hooks live in a separate component, so a readonly title doesn't set them up.
  if (isEditable) return <EditableTitle model={model} onEscape={onEscape} />;
  return (
    <span className="u-cut" dir="auto" data-private="lipsum">
      {model.name}
    </span>
  );
});

function EditableTitle({
  model: { id, name, nameUpdateTime },
  onEscape,
}: Pick<StoredSectionTitleProps, 'model' | 'onEscape'>) {
  const input = useRef<HTMLInputElement>(null);
  const saveText = useSyncSaveText('section', id);
  const { value, setValue, flush } = useDeferUpdate({
    storedValue: name,
    updateTime: nameUpdateTime,
    // Checks the same trimmed text that is saved below: '  Done ' is checked and stored as 'Done'.
    isValid: (text) => isSectionNameValid(text.trim()),
    onCommit: (text, outdatedTime) => saveText('name', text.trim(), outdatedTime),
  });
  return (
    <span className="StoredSectionTitle" {...NAME_FRAME_PROPS}>
      <SectionTitle
        ref={input}
        value={value}
        setValue={setValue}
        onDone={(key) => {
          // Neither key saves or reverts here. Both move the focus away, and the blur that follows
          // calls `flush`.
          if (key === 'Escape' && onEscape) onEscape();
          else if (input.current) leaveField(input.current);
        }}
        onBlur={flush}
      />
    </span>
  );
}
