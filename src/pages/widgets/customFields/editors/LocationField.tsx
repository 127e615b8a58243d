/*
 * Edits a place as free text with suggestions below the input. Typing feeds both the text hook and
 * the search. Text committed by the hook is saved as a bare name, while a picked suggestion
 * bypasses the hook and is saved with its place ID.
 */
import { useRef } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import type { PlaceSuggestion } from '../../../data/places/placesService';
import { usePlacesAutocomplete } from '../../../data/places/usePlacesAutocomplete';
import { leaveField } from '../../../kit/focus/fieldFrame';
import { usePlaceMenu } from '../../places/usePlaceMenu';
import type { FieldEditorProps, LocationValue } from './FieldEditorProps';
import { FieldInput } from './FieldInput';
import { useFieldText } from './useFieldText';

/** A place that is typed freely or chosen from the suggestions. */
export function LocationField({
  value,
  updateTime,
  onChange,
  disabled = false,
  ...frame
}: FieldEditorProps<LocationValue>) {
  const input = useRef<HTMLInputElement>(null);
  const { suggestions, search, clear } = usePlacesAutocomplete();
  const storedText = value?.name ?? '';
  const {
    inputProps: field,
    leave,
    discard,
  } = useFieldText({
    storedText,
    updateTime,
    disabled,
    onCommit(text, outdatedTime) {
      // Leaving a picked place unchanged must not commit. With "Ghent" stored along with its ID, a
      // commit of the same text would save the name alone and lose the ID.
      if (text !== storedText) onChange(text ? { name: text } : null, outdatedTime);
    },
  });
  const pick = ({ placeId, name }: PlaceSuggestion) => {
    // The typed text, which is still in the input, must not replace the place on blur.
    discard();
    onChange({ name, placeId });
    // Leaving the input runs its blur handler, which is why the typed text has to be discarded
    // first.
    if (input.current) leaveField(input.current);
  };
  const menu = usePlaceMenu({
    from: input,
    label: frame.label,
    suggestions: disabled ? EMPTY : suggestions,
    onPick: pick,
    onDismiss: clear,
  });
  return (
    <>
      <FieldInput
        {...frame}
        type={CustomFieldType.Location}
        disabled={disabled}
        isEmpty={!field.value}
        inputProps={{
          ...field,
          ref: input,
          dir: 'auto',
          autoComplete: 'off',
          onChange(event) {
            const text = event.target.value;
            field.onChange(event);
            menu.deselect();
            search(text);
            // Emptying the input commits at once. The text hook must have received the change
            // before this, or it would still hold the old text.
            if (!text) leave();
          },
          onKeyDown(event) {
            // The menu gets each key first. One that it handles, such as Enter on a suggestion,
            // must not reach the text hook and commit the typed text too.
            if (!menu.handleKeyDown(event)) field.onKeyDown(event);
          },
          onBlur() {
            clear();
            field.onBlur();
          },
        }}
      />
      {menu.element}
    </>
  );
}
