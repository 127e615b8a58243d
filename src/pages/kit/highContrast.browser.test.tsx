/*
 * Checks that the state of a control can still be seen when the system replaces the page's colors.
 * For both color schemes it turns on forced colors through the browser's debugging protocol,
 * photographs each control with its state on and off, and expects the two pictures to differ.
 */
import './tokens.css';
import './base.css';
import { cleanup, render } from '@testing-library/react';
import { Star } from 'lucide-react';
import type { ReactElement } from 'react';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { cdp, page } from 'vitest/browser';
import { I18nProvider } from '../../i18n/I18nProvider';
import { englishLocaleData } from '../../i18n/locale/englishLocaleData';
import { TaskItemCheckbox } from '../widgets/checkbox/TaskItemCheckbox';
import { IconButton } from './buttons/IconButton';
import { TextField } from './fields/TextField';
import { SelectButton } from './selects/SelectButton';
import { Switch } from './toggles/Switch';
import { TogglePicker } from './toggles/TogglePicker';
import { ToggleRectButton } from './toggles/ToggleRectButton';

interface Session {
  send(method: 'Emulation.setEmulatedMedia', options: { features: object[] }): Promise<unknown>;
}

const doNothing = () => {};
/**
 * The picker's row chooses "Day" (index 0) when on and "Week" (index 1) when off, so what moves
 * between its pictures is the mark of the chosen option.
 */
const OPTIONS = ['Day', 'Week'].map((label) => ({ value: label, label }));

/** Returns a picture of the element, as text. */
async function photograph(element: ReactElement): Promise<string> {
  const { container } = render(
    <I18nProvider {...englishLocaleData}>
      <div style={{ display: 'inline-block', padding: 8 }}>{element}</div>
    </I18nProvider>,
  );
  // With `save: false` the result is the image itself as a base64 string, not a file path, so two
  // pictures can be compared as text.
  const picture = await page.elementLocator(container).screenshot({ save: false });
  // Removes the element at once, so that the next picture is taken from an equally empty page.
  cleanup();
  return picture;
}

afterEach(cleanup);

describe.each(['light', 'dark'])('with a %s high-contrast palette', (scheme) => {
  // The setting belongs to the browser page, not to a rendered element, so `cleanup` doesn't undo
  // it and `afterAll` has to.
  const emulate = (isActive: boolean) =>
    (cdp() as Session).send('Emulation.setEmulatedMedia', {
      features: [
        { name: 'forced-colors', value: isActive ? 'active' : '' },
        { name: 'prefers-color-scheme', value: isActive ? scheme : '' },
      ],
    });
  beforeAll(() => emulate(true));
  afterAll(() => emulate(false));

  // Each row builds the same control from `isOn` alone. Any other difference between the two
  // elements would make the pictures differ and the test pass without a visible state.
  test.each<[string, ...((isOn: boolean) => ReactElement)[]]>([
    ['a task that is done', (isOn) => <TaskItemCheckbox checked={isOn} />],
    ['a switch that is on', (isOn) => <Switch label="Sound" checked={isOn} onChange={doNothing} />],
    [
      'the chosen option',
      (isOn) => (
        <TogglePicker
          label="View"
          options={OPTIONS}
          value={OPTIONS[isOn ? 0 : 1]?.value}
          onChange={doNothing}
        />
      ),
    ],
    ['a selected tile', (isOn) => <ToggleRectButton checked={isOn} title="Monday" />],
    ['an active filter', (isOn) => <SelectButton active={isOn} value="Today" />],
    [
      'a tool that is on',
      (isOn) => (
        <IconButton isOn={isOn} aria-label="Star">
          <Star />
        </IconButton>
      ),
    ],
    ['a text field with the focus', (isOn) => <TextField aria-label="Name" autoFocus={isOn} />],
  ])('%s is visible', async (_, render) => {
    // `render` is the row's function here, not the Testing Library import. The first picture is
    // complete before the second element is mounted.
    expect(await photograph(render(true))).not.toBe(await photograph(render(false)));
  });
});
