/*
 * Checks in a real browser how a double click acts on the picker while `useDoubleClickAsClick` is
 * active.
 */
import { cleanup, render } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useDoubleClickAsClick } from '../hooks/useDoubleClickAsClick';
import { TogglePicker } from './TogglePicker';

afterEach(cleanup);

function Example({ labels }: { labels: string[] }) {
  useDoubleClickAsClick();
  const [value, setValue] = useState(labels[0]);
  const options = labels.map((label) => ({ value: label, label }));
  return <TogglePicker label="Clock" options={options} value={value} onChange={setValue} />;
}

// Both cases start at the first label. With two options the double click counts as one step, 12 to
// 24. With three it counts as two, Saturday to Sunday to Monday.
test.each([
  ['12 24', '24'],
  ['Saturday Sunday Monday', 'Monday'],
])('a double click among the options %s selects %s', async (labels, expected) => {
  render(<Example labels={labels.split(' ')} />);
  await userEvent.dblClick(page.getByRole('button'));
  await expect.element(page.getByRole('button')).toHaveTextContent(expected);
});
