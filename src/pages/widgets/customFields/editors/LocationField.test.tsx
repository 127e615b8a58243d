/*
 * Checks what the location editor commits when a place is picked from the suggestions and when it
 * is typed freely. The maps loader is replaced by one that does nothing, and a small fake of the
 * places library answers every search with the same prediction. The exact lists of calls also
 * prove that nothing is committed twice.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createPageWrapper } from '../../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../../test/pages/FakeDesktop';
import type { LocationValue } from './FieldEditorProps';
import { LocationField } from './LocationField';

vi.mock('../../../data/places/loadMapsApi', () => ({ loadMapsApi: async () => {} }));

/**
 * Only the main text is expected as the saved name, without the country.
 */
const PREDICTION = {
  placeId: 'ghent',
  text: { text: 'Ghent, Belgium' },
  mainText: { text: 'Ghent' },
  secondaryText: { text: 'Belgium' },
};

beforeEach(() => {
  const places = {
    AutocompleteSessionToken: class {},
    AutocompleteSuggestion: {
      fetchAutocompleteSuggestions: async () => ({ suggestions: [{ placePrediction: PREDICTION }] }),
    },
  };
  vi.stubGlobal('google', { maps: { places } });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Holds the committed value as a real parent would, so that the editor sees its own commits come
 * back as the stored value.
 */
function Field({ onChange }: { onChange: (value: LocationValue | null) => void }) {
  const [value, setValue] = useState<LocationValue | null>(null);
  const change = (next: LocationValue | null) => {
    setValue(next);
    onChange(next);
  };
  return <LocationField label="Shop" value={value} onChange={change} />;
}

async function renderField() {
  const onChange = vi.fn();
  render(<Field onChange={onChange} />, { wrapper: await createPageWrapper(new FakeDesktop()) });
  const input = screen.getByRole<HTMLInputElement>('textbox');
  // Needs real focus, because picking a place is expected to take it away and so cause a blur.
  input.focus();
  fireEvent.change(input, { target: { value: 'Ghe' } });
  return { input, onChange };
}

test('a suggested place is saved with its ID, and leaving the field does not replace it', async () => {
  const { input, onChange } = await renderField();
  fireEvent.click(await screen.findByRole('option'));
  expect(document.activeElement).not.toBe(input);
  // A single call shows that the blur didn't commit the typed "Ghe" after the place.
  expect(onChange.mock.calls).toEqual([[{ name: 'Ghent', placeId: 'ghent' }]]);
  expect(input.value).toBe('Ghent');
});

test('a typed place is saved without an ID, and an emptied field at once', async () => {
  const { input, onChange } = await renderField();
  fireEvent.keyDown(input, { key: 'Enter' });
  // Neither Enter nor a blur follows, so the null below must come from the change itself.
  fireEvent.change(input, { target: { value: '' } });
  expect(onChange.mock.calls).toEqual([[{ name: 'Ghe' }], [null]]);
});
