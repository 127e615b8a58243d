import { clamp } from 'es-toolkit';
import { type KeyboardEvent, type ReactNode, type RefObject, useState } from 'react';
import type { PlaceSuggestion } from '../../data/places/placesService';
import { ProviderIcon } from '../../kit/icons/ProviderIcon';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { preventDefault } from '../../kit/utils/preventDefault';
import './PlaceMenu.css';

interface PlaceMenuOptions {
  /** The element below which the menu opens. */
  from: RefObject<HTMLElement | null>;
  /** The menu's accessible name. */
  label: string;
  /** The menu is open while there are any. */
  suggestions: readonly PlaceSuggestion[];
  onPick: (place: PlaceSuggestion) => void;
  onDismiss: () => void;
}

interface PlaceMenu {
  element: ReactNode;
  /** Call this first for each key in the text field. Returns whether the menu has used the key. */
  handleKeyDown: (event: KeyboardEvent) => boolean;
  /** Call this when the user types, so that Enter doesn't pick a place that was found for the old text. */
  deselect: () => void;
}

/** The list of suggested places below a text field, which keeps the focus. */
export function usePlaceMenu({ from, label, suggestions, onPick, onDismiss }: PlaceMenuOptions): PlaceMenu {
  const [activeIndex, setActiveIndex] = useState(-1);
  const isOpen = suggestions.length > 0;
  // Most fields never show a suggestion.
  const [isNeeded, setIsNeeded] = useState(false);
  if (isOpen && !isNeeded) setIsNeeded(true);

  const handleKeyDown = (event: KeyboardEvent) => {
    // An input method uses the same keys to choose and accept a word.
    if (!isOpen || event.nativeEvent.isComposing) return false;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const active = suggestions[activeIndex];
    if (step) setActiveIndex(clamp(activeIndex + step, 0, suggestions.length - 1));
    else if (event.key === 'Enter' && active) onPick(active);
    else if (event.key === 'Escape') onDismiss();
    else return false;
    // Otherwise Enter would submit the form, and Escape close the dialog.
    event.preventDefault();
    event.stopPropagation();
    return true;
  };
  const element = isNeeded && (
    <>
      <p className="u-visually-hidden" role="status">
        {isOpen && suggestions[activeIndex]?.description}
      </p>
      <Tooltip2 from={from} isVisible={isOpen} position="bottom-start" offset={4} animationDelay={0}>
        <div className="PlaceMenu">
          <div role="listbox" aria-label={label} onMouseDown={preventDefault}>
            {suggestions.map((place, index) => (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keyboard
              // biome-ignore lint/a11y/useFocusableInteractive: the focus stays in the field
              <div
                key={place.placeId}
                role="option"
                aria-selected={index === activeIndex}
                className="PlaceMenu__place"
                onClick={() => onPick(place)}
              >
                <bdi className="u-cut">{place.description}</bdi>
                <small className="u-cut">{place.secondaryText}</small>
              </div>
            ))}
          </div>
          <p className="PlaceMenu__source">
            <ProviderIcon provider="google" size={12} />
            Google Maps
          </p>
        </div>
      </Tooltip2>
    </>
  );
  return { element, handleKeyDown, deselect: () => setActiveIndex(-1) };
}
