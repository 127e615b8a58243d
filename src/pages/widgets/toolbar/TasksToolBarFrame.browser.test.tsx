/*
 * Tests the toolbar frame together with `useObserveToolbarSize` in a real browser, since the
 * results depend on actual layout. The first tests print the measured fit into an output element
 * and compare it for different widths, extras and rows. The last one checks where the focus goes
 * when the title has been edited.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TasksToolBarExtra, TasksToolBarFrame } from './TasksToolBarFrame';
import { useObserveToolbarSize } from './useObserveToolbarSize';

// The queries expect a single match, so a toolbar left over from an earlier test would make them
// fail.
afterEach(cleanup);

interface ToolbarProps {
  /** The width of the row inside the gutters. */
  width: number;
  /**
   * The widths also serve as keys and as names for registration, so they must differ within a
   * toolbar.
   */
  extraWidths: number[];
  hasSecondRow: boolean;
}

/** A toolbar with a title 140 pixels wide, whose only control shows the measured fit. */
function Toolbar({ width, extraWidths, hasSecondRow }: ToolbarProps) {
  const size = useObserveToolbarSize();
  const extras = extraWidths.map((inlineSize) => (
    <TasksToolBarExtra key={inlineSize} ref={size.registerExtraElement(`extra ${inlineSize}`)}>
      <div style={{ inlineSize }} />
    </TasksToolBarExtra>
  ));
  // The gutters are added on top, which leaves exactly `width` for the row itself.
  return (
    <div style={{ inlineSize: `calc(${width}px + 2 * var(--gutter))` }}>
      <style>{'.TasksToolBarTitle { inline-size: 140px }'}</style>
      <TasksToolBarFrame size={size} title="Shop" titleKey="shop" hasSecondRow={hasSecondRow} extras={extras}>
        <output aria-label="Fit">{`${size.buttonsTheme} ${size.maxBoardMembers}`}</output>
      </TasksToolBarFrame>
    </div>
  );
}

const getFit = () => screen.getByLabelText('Fit').textContent;

// Of 840 pixels, the title leaves 700 at most. Extras of 40 and 60 reduce that to 600, which is
// too little for labels. In a second row the title takes nothing, so 740 remain and one more
// member fits than in the first case.
test.each([
  ['the title', [], false, 'label 3'],
  ['the title and every extra element', [40, 60], false, 'icon 5'],
  ['only the extra elements in a second row', [40, 60], true, 'label 4'],
])('the space for buttons excludes %s', async (_, extraWidths, hasSecondRow, expected) => {
  const { wrapper } = await createStoreWrapper({});
  render(<Toolbar width={840} extraWidths={extraWidths} hasSecondRow={hasSecondRow} />, { wrapper });
  // The measurement arrives after the first render, so the value is polled.
  await expect.poll(getFit).toBe(expected);
});

test('an extra element that was removed no longer counts after a resize', async () => {
  const { wrapper } = await createStoreWrapper({});
  const { rerender } = render(<Toolbar width={840} extraWidths={[100]} hasSecondRow={false} />, { wrapper });
  await expect.poll(getFit).toBe('icon 5');
  // The extra pixel is what causes the resize. Without the extra element, 701 pixels are left
  // beside the title, and the labels return.
  rerender(<Toolbar width={841} extraWidths={[]} hasSecondRow={false} />);
  await expect.poll(getFit).toBe('label 3');
});

function EditableToolbar({ rename }: { rename: (name: string) => void }) {
  return (
    <TasksToolBarFrame size={useObserveToolbarSize()} title="Shop" titleKey="shop" updateTitle={rename}>
      <button type="button">Filter</button>
    </TasksToolBarFrame>
  );
}

test.each(['Enter', 'Escape'])('%s leaves the title, and Tab then goes on to the buttons', async (key) => {
  const { wrapper } = await createStoreWrapper({});
  const names: string[] = [];
  render(<EditableToolbar rename={(name) => names.push(name)} />, { wrapper });
  const field = screen.getByRole('textbox');
  await userEvent.type(field, `s{${key}}`);
  // The exact list also proves that a single edit is reported once, and that Escape keeps the new
  // name just as Enter does.
  expect(names).toEqual(['Shops']);
  // The focus moves to the field's parent and not to the body, so that Tab continues from the
  // title's position.
  expect(document.activeElement).toBe(field.parentElement);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe(screen.getByRole('button'));
});
