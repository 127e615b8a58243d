import { clamp } from 'es-toolkit';
import { type KeyboardEvent, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { PlaceSuggestion } from '../../../data/places/placesService';
import { usePlacesAutocomplete } from '../../../data/places/usePlacesAutocomplete';
import { TextField } from '../../../kit/fields/TextField';
import { useLatest } from '../../../kit/hooks/useLatest';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import { preventDefault } from '../../../kit/utils/preventDefault';
import './LocationPicker.css';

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
  const [activeIndex, setActiveIndex] = useState(-1);
  const isOpen = suggestions.length > 0 && !disabled;

  const pick = async (place: PlaceSuggestion) => {
    onChange(place.description);
    const text = await choose(place);
    // The user may have gone on typing.
    if (latest.current === place.description) onChange(text);
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    if (!isOpen) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const active = suggestions[activeIndex];
    if (step) setActiveIndex(clamp(activeIndex + step, 0, suggestions.length - 1));
    else if (event.key === 'Enter' && active) void pick(active);
    else if (event.key === 'Escape') clear();
    else return;
    // Otherwise Enter would save the event, and Escape close the dialog.
    event.preventDefault();
    event.stopPropagation();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles keys bubbling from the field
    <div ref={field} onKeyDown={handleKeyDown}>
      <TextField
        privateInSessionReplay
        aria-label={placeholder}
        placeholder={placeholder}
        autoComplete="off"
        value={value}
        disabled={disabled}
        onBlur={clear}
        onChange={(text) => {
          setActiveIndex(-1);
          onChange(text);
          search(text);
        }}
      />
      <p className="u-visually-hidden" role="status">
        {isOpen && suggestions[activeIndex]?.description}
      </p>
      <Tooltip2 from={field} isVisible={isOpen} position="bottom-start" offset={4} animationDelay={0}>
        <div className="LocationPicker__menu">
          <div role="listbox" aria-label={placeholder} onMouseDown={preventDefault}>
            {suggestions.map((place, index) => (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keyboard
              // biome-ignore lint/a11y/useFocusableInteractive: the focus stays in the field
              <div
                key={place.placeId}
                role="option"
                aria-selected={index === activeIndex}
                className="LocationPicker__place"
                onClick={() => void pick(place)}
              >
                <bdi className="u-cut">{place.description}</bdi>
                <small className="u-cut">{place.secondaryText}</small>
              </div>
            ))}
          </div>
          <p className="LocationPicker__source">
            <ProviderIcon provider="google" size={12} />
            Google Maps
          </p>
        </div>
      </Tooltip2>
    </div>
  );
}
