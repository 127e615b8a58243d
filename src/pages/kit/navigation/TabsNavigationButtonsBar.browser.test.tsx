/*
 * Compares the computed opacity of disabled tabs with that of a disabled `IconButton`. It needs a
 * real browser and the imported styles, because the opacity comes from CSS.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { IconButton } from '../buttons/IconButton';
import { TabsNavigationButtonsBar } from './TabsNavigationButtonsBar';

afterEach(cleanup);

test('unavailable tabs are as pale as an unavailable button, but the chosen one can still be read', () => {
  render(
    <>
      <TabsNavigationButtonsBar
        disabled
        theme="switch"
        label="Create"
        ids={['Event', 'Task']}
        activeId="Task"
        renderButton={(id) => id}
        onSelect={() => {}}
      />
      <IconButton disabled aria-label="More" />
    </>,
  );
  const getOpacity = (element: Element | null) => element && getComputedStyle(element).opacity;
  // Opacity is not inherited, so it has to be read from the label that wraps the radio button, not
  // from the input itself.
  const getTabOpacity = (name: string) => getOpacity(screen.getByRole('radio', { name }).closest('label'));
  expect(getTabOpacity('Event')).toBe(getOpacity(screen.getByRole('button', { name: 'More' })));
  // The active tab stays fully opaque although it is disabled too.
  expect(getTabOpacity('Task')).toBe('1');
});
