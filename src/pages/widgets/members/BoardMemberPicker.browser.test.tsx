/*
 * Runs the member picker in a real browser, because closing the menu depends on real scrolling and
 * measured positions. `renderPicker` mounts it inside one of two scrollable lists, and each test
 * overrides just the props it is about.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ComponentProps, ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { MiniToastNotificationsProvider } from '../../kit/toasts/MiniToastNotificationsProvider';
import { BoardMemberPicker } from './BoardMemberPicker';

afterEach(cleanup);

/**
 * Stands for a request that succeeds at once. Tests that check the calls wrap it in `vi.fn`.
 */
const succeed = async () => {};
const MEMBER = {
  publicUserId: 'cleo',
  name: 'Cleo',
  email: 'cleo@example.com',
  permissionLevel: BoardPermissionLevel.MEMBER,
};

/**
 * The content is 500 pixels high in a box of 100, so even the list without children can scroll.
 * The label makes it a region that the tests can find by name.
 */
function List({ label, children }: { label: string; children?: ReactNode }) {
  return (
    <section aria-label={label} style={{ blockSize: 100, overflow: 'auto' }}>
      <div style={{ blockSize: 500 }}>{children}</div>
    </section>
  );
}

const PERMISSIONS = {
  canEditMemberPermissions: true,
  canUserRemoveMembersFromBoard: true,
  canMemberBeRemovedFromBoard: () => true,
};

/**
 * `props` is spread last, so it wins over the defaults.
 */
function renderPicker(props: Partial<ComponentProps<typeof BoardMemberPicker>> = {}) {
  render(
    <I18nProvider {...englishLocaleData}>
      <MiniToastNotificationsProvider>
        <List label="Members">
          <BoardMemberPicker
            member={MEMBER}
            isCurrentUser={false}
            boardPermissions={PERMISSIONS}
            updatePermission={succeed}
            removeMember={succeed}
            leaveBoard={succeed}
            {...props}
          />
        </List>
        <List label="Boards" />
      </MiniToastNotificationsProvider>
    </I18nProvider>,
  );
}

test('the menu closes when the list with its button scrolls, but not when another one does', async () => {
  const updatePermission = vi.fn(succeed);
  renderPicker({ updatePermission });
  // Resolves once the scroll event has fired. The browser sends it some time after `scrollTop` is
  // set, so checking straight away could pass or fail too early.
  const scroll = (label: string) =>
    new Promise((resolve) => {
      const list = screen.getByRole('region', { name: label });
      list.addEventListener('scroll', resolve, { once: true });
      list.scrollTop = 10;
    });
  // The accessible name joins the member's name and the translated level.
  const button = screen.getByRole('button', { name: 'Cleo: Member' });
  await userEvent.click(button);
  await screen.findByText('Viewer');
  await scroll('Members');
  // The picker closes the menu through state, so the attribute changes only after another render.
  await waitFor(() => expect(button.ariaExpanded).toBe('false'));

  await userEvent.click(button);
  await scroll('Boards');
  // Choosing an item after the other list has scrolled shows that the menu is still open and
  // working.
  await userEvent.click(await screen.findByText('Viewer'));
  await waitFor(() => expect(updatePermission).toHaveBeenCalledWith('VIEWER'));
});

test('says why the only admin cannot be removed', async () => {
  renderPicker({ boardPermissions: { ...PERMISSIONS, canMemberBeRemovedFromBoard: () => false } });
  await userEvent.click(screen.getByRole('button', { name: 'Cleo: Member' }));
  // The item is disabled here, and hovering over it brings up the reason.
  await userEvent.hover(await screen.findByText('Remove'));
  await screen.findByText(/they are the sole admin/);
});

test('leaving a board asks first, because nobody can come back to a private one by themselves', async () => {
  const leaveBoard = vi.fn(succeed);
  // As the current user may not change their own level by default, the menu offers only leaving.
  renderPicker({ isCurrentUser: true, leaveBoard });
  await userEvent.click(screen.getByRole('button', { name: 'Cleo: Member' }));
  await userEvent.click(await screen.findByText('Leave'));
  await screen.findByText('Leave this board?');
  // Checked between opening the dialog and confirming it, so a request sent too early would fail
  // the test.
  expect(leaveBoard).not.toHaveBeenCalled();
  await userEvent.click(screen.getByRole('button', { name: 'OK' }));
  await waitFor(() => expect(leaveBoard).toHaveBeenCalledOnce());
});
