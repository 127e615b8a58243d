/*
 * Checks the place field from typing to the chosen text, using only the keyboard. The Maps library
 * is replaced by a stub whose search and detail calls answer at once, and a small form holds the
 * value as a real parent would. Both cases type the same text, so they share one search, and their
 * order matters for the call count at the end.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { LocationPicker } from './LocationPicker';

vi.mock('../../../data/places/loadMapsApi', () => ({ loadMapsApi: async () => {} }));

/**
 * One of the three results has no place prediction and must be dropped, so "Ghent" gives two
 * options: "Ghent station" and "Ghent harbour".
 */
const fetchAutocompleteSuggestions = vi.fn(async ({ input }: { input: string }) => ({
  suggestions: [
    { placePrediction: null },
    { placePrediction: { placeId: 'known', text: { text: `${input} station` }, secondaryText: null } },
    { placePrediction: { placeId: 'gone', text: { text: `${input} harbour` } } },
  ],
}));

beforeEach(() => {
  const places = {
    AutocompleteSessionToken: class {},
    AutocompleteSuggestion: { fetchAutocompleteSuggestions },
    Place: class {
      constructor(private readonly _options: { id: string }) {}
      async fetchFields() {
        // Failing details make the picker keep the text of the suggestion.
        if (this._options.id === 'gone') throw new Error('not found');
        return { place: { displayName: 'Central Station', formattedAddress: 'Square 1, Ghent' } };
      }
    },
  };
  vi.stubGlobal('google', { maps: { places } });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

function Form({ onSubmit }: { onSubmit: () => void }) {
  const [location, setLocation] = useState('');
  return (
    <I18nProvider {...englishLocaleData}>
      <form onSubmit={onSubmit}>
        <LocationPicker value={location} onChange={setLocation} />
      </form>
    </I18nProvider>
  );
}

test.each([
  ['its name and address', 1, 'Central Station, Square 1, Ghent'],
  ['its suggestion, if its details are gone', 2, 'Ghent harbour'],
])('the arrow keys and Enter choose a place by %s', async (_, steps, expected) => {
  const onSubmit = vi.fn();
  render(<Form onSubmit={onSubmit} />);
  const field = screen.getByRole<HTMLInputElement>('textbox');
  fireEvent.change(field, { target: { value: 'Gh' } });
  // This follows before a search for "Gh" goes out, so the single request expected below is the
  // one for "Ghent".
  fireEvent.change(field, { target: { value: 'Ghent' } });
  expect(await screen.findAllByRole('option')).toHaveLength(2);
  // An input method uses the same keys to choose and accept a word.
  for (const key of ['ArrowDown', 'Enter']) fireEvent.keyDown(field, { key, isComposing: true });
  expect(field.value).toBe('Ghent');
  // One step down reaches "Ghent station", whose details load. Two steps reach "Ghent harbour",
  // whose details fail.
  for (let step = 0; step < steps; step++) fireEvent.keyDown(field, { key: 'ArrowDown' });
  fireEvent.keyDown(field, { key: 'Enter' });
  await waitFor(() => expect(field.value).toBe(expected));
  expect(onSubmit).not.toHaveBeenCalled();
  // The second test finds the suggestions of the first in the session's cache.
  expect(fetchAutocompleteSuggestions).toHaveBeenCalledTimes(1);
});
