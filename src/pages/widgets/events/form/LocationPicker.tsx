/*
 * Joins a free text field to a menu of suggested places. Typing passes the text to the parent and
 * starts a search, and the results feed the menu. Keys bubble from the field to the menu's
 * handler, so the focus can stay in the field while an option is chosen.
 */
import { useRef } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { useI18n } from '../../../../i18n/useI18n';
import type { PlaceSuggestion } from '../../../data/places/placesService';
import { usePlacesAutocomplete } from '../../../data/places/usePlacesAutocomplete';
import { TextField } from '../../../kit/fields/TextField';
import { useLatest } from '../../../kit/hooks/useLatest';
import { usePlaceMenu } from '../../places/usePlaceMenu';

interface LocationPickerProps {
  value: string;
  onChange: (location: string) => void;
  disabled?: boolean | undefined;
}

/** The place of an event. Any text can be typed, and known places are suggested. */
export function LocationPicker({ value, onChange, disabled = false }: LocationPickerProps) {
  const placeholder = useI18n().formatMessage('_.calendar.modalFlow.locationPlaceholder');
  const field = useRef<HTMLDivElement>(null);
  const latest = useLatest(value);
  const { suggestions, search, clear, choose } = usePlacesAutocomplete();

  // Shows the description at once and replaces it when the details arrive, as from "Ghent station"
  // to "Central Station, Square 1, Ghent". The comparison needs the latest value, since the value
  // captured here is the one from before the pick.
  const pick = async (place: PlaceSuggestion) => {
    onChange(place.description);
    const text = await choose(place);
    // The user may have gone on typing.
    if (latest.current === place.description) onChange(text);
  };
  const menu = usePlaceMenu({
    from: field,
    label: placeholder,
    suggestions: disabled ? EMPTY : suggestions,
    onPick: (place) => void pick(place),
    onDismiss: clear,
  });

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the field
    <div ref={field} onKeyDown={menu.handleKeyDown}>
      <TextField
        privateInSessionReplay
        aria-label={placeholder}
        placeholder={placeholder}
        autoComplete="off"
        value={value}
        disabled={disabled}
        onBlur={clear}
        onChange={(text) => {
          menu.deselect();
          onChange(text);
          search(text);
        }}
      />
      {menu.element}
    </div>
  );
}
