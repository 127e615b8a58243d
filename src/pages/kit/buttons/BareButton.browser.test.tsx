import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BareButton } from './BareButton';

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

const act = vi.fn();
const actOnParent = vi.fn();

test('a pointer leaves no focus behind, the keyboard keeps its place', async () => {
  render(<BareButton onClick={act}>Save</BareButton>);
  const button = screen.getByRole('button', { name: 'Save' });

  await userEvent.click(button);
  expect(act).toHaveBeenCalledTimes(1);
  expect(document.activeElement).toBe(document.body);

  button.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard(' ');
  expect(act).toHaveBeenCalledTimes(3);
  expect(document.activeElement).toBe(button);
});

test('a key that is held down acts once and stays away from the shortcuts around', async () => {
  render(
    // biome-ignore lint/a11y/noStaticElementInteractions: stands for the shortcuts of a screen
    <div onKeyDown={actOnParent}>
      <BareButton onClick={act}>Save</BareButton>
    </div>,
  );
  screen.getByRole('button').focus();
  await userEvent.keyboard('{Enter>3/}');
  expect(act).toHaveBeenCalledTimes(1);
  expect(actOnParent).not.toHaveBeenCalled();
});

test('Enter on a submit button submits its form once', async () => {
  const submit = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
  render(
    <form onSubmit={submit}>
      <BareButton type="submit" onClick={act}>
        Save
      </BareButton>
    </form>,
  );
  screen.getByRole('button').focus();
  await userEvent.keyboard('{Enter}');
  expect(submit).toHaveBeenCalledTimes(1);
  expect(act).toHaveBeenCalledTimes(1);
});

test('what an inner element refused does not act, but its options hold', async () => {
  render(
    // biome-ignore lint/a11y: stands for a row that opens on a click
    <div onClick={actOnParent}>
      <BareButton onClick={act} onClickOptions={{ stopPropagation: true }}>
        {/* biome-ignore lint/a11y: refuses as a nested link would */}
        <i onClick={(event) => event.preventDefault()}>Save</i>
      </BareButton>
    </div>,
  );
  await userEvent.click(screen.getByText('Save'));
  expect(act).not.toHaveBeenCalled();
  expect(actOnParent).not.toHaveBeenCalled();
});
