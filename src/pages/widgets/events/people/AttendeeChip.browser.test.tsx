/*
 * Renders one chip above a plain paragraph in a browser and moves the pointer between them. The
 * pointer must be able to travel from the chip into its popover without closing it, and the
 * popover must be inert or gone after the pointer has moved back to the paragraph.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { placementModule } from '../../../kit/tooltips/useTooltipPosition';
import { AttendeeChip } from './AttendeeChip';

afterEach(cleanup);

test('the details of a guest can be reached with the pointer, and no longer take clicks once it has left them', async () => {
  // The application loads this before the first popover opens. Without it, the details would still move away.
  await placementModule.load();
  const { wrapper } = await createStoreWrapper({});
  const attendee = {
    name: 'Ada',
    email: 'ada@example.com',
    phone: '',
    status: CalendarEventAttendeeStatus.ACCEPTED,
    isOrganizer: false,
    self: false,
  };
  // The padding leaves room above the chip, where the popover opens.
  render(
    <div style={{ padding: 150 }}>
      <AttendeeChip attendee={attendee} imageUrl={null} onClick={vi.fn()} onRemove={vi.fn()} />
      <p>Title</p>
    </div>,
    { wrapper },
  );
  // Looks the popover up anew on each call, as it may have left the page in the meantime. The
  // address finds it because the chip itself shows only the name.
  const details = () => page.getByText('ada@example.com').query()?.closest('.Tooltip2');
  // The details open only for a pointer that comes from somewhere on the page.
  await userEvent.hover(page.getByText('Title'));
  await userEvent.hover(page.getByRole('button'));
  await expect.element(page.getByText('ada@example.com')).toBeVisible();
  await userEvent.hover(page.getByText('ada@example.com'));
  // Leaving the chip could close the details a little later. Three frames give that time to happen
  // before the check.
  for (const _ of [1, 2, 3]) await new Promise(requestAnimationFrame);
  expect(details()).not.toHaveAttribute('inert');
  await userEvent.hover(page.getByText('Title'));
  // Details that have been removed count as closed too: the lookup then gives undefined, and the
  // fallback makes it true.
  expect(details()?.hasAttribute('inert') ?? true).toBe(true);
});
