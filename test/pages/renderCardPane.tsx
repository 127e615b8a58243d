/*
 * Renders a card's edit pane, or other children, on a page with a fixed set of records, fake
 * requests and an in-memory router. `renderCardPane` passes its pane to `renderWithBoard`, which
 * builds the store, renders and returns the fakes with which a test changes or inspects the page.
 * The pane reads its card from that store, so changes to the record reach it through the
 * connector. `holdResponses` takes the returned `fetch` and thus replaces the 404s from then on.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { MemoryRouter, useLocation } from 'react-router';
import { expect, type MockInstance, onTestFinished, vi } from 'vitest';
import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { ShowCardCheckboxMode } from '../../src/model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../src/model/records/CardRecord';
import { useSyncCardById } from '../../src/pages/data/cards/useSyncCardById';
import { BackdropModal } from '../../src/pages/kit/modals/BackdropModal';
import { ModalRoot } from '../../src/pages/kit/modals/ModalRoot';
import { CardEditPane, type CardEditPaneProps } from '../../src/pages/widgets/cardPane/CardEditPane';
import { CardEditPaneCardRecordConnector } from '../../src/pages/widgets/cardPane/CardEditPaneCardRecordConnector';
import { createStoreWrapper, type TestRecords } from './createStoreWrapper';
import '../../src/pages/kit/tokens.css';
import '../../src/pages/kit/base.css';

export const SERVICE = 'https://service.example';

function createMembers(...names: string[]) {
  const toEntry = (name: string) => {
    const publicUserId = name.split(' ')[0]?.toLowerCase() ?? '';
    const email = `${publicUserId}@Example.com`;
    return [publicUserId, { publicUserId, name, email, permissionLevel: BoardPermissionLevel.MEMBER }];
  };
  return Object.fromEntries(names.map(toEntry));
}

interface Options {
  card?: Partial<CardRecord>;
  /** The signed-in user's permissions on the card's board. */
  permissions?: string[];
  /** Added to the fixture. */
  records?: TestRecords;
  /** What the device has stored, by name. */
  stored?: Readonly<Record<string, string>>;
  /** Changes the props between the connector and the pane. */
  mapProps?: (props: CardEditPaneProps) => CardEditPaneProps;
}

/** Makes all requests succeed, but only once the returned function has been called. */
export function holdResponses(fetch: MockInstance<typeof window.fetch>): () => void {
  let respond = () => {};
  // The promise runs its function at once, so `respond` is already the real one when it is
  // returned.
  const delay = new Promise<void>((resolve) => {
    respond = resolve;
  });
  // Once released, the promise stays resolved, so later requests no longer wait. Each call creates
  // its own response because a body can be read only once.
  fetch.mockImplementation(async () => {
    await delay;
    return new Response('{}');
  });
  return respond;
}

/**
 * Renders the children on a page whose store holds the workspace "Studio" with the boards "Spring", "Shop" and
 * "Locked". Every request gets a 404 unless the test changes `fetch`.
 */
export async function renderWithBoard(
  children: ReactNode,
  { card, permissions, records, stored }: Options = {},
) {
  const fetch = vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('{}', { status: 404 }));
  const meta = Object.assign(document.createElement('meta'), { name: 'velmo-service', content: SERVICE });
  document.head.append(meta);
  // Unmounts first, so that whatever the page does while it goes away still finds the service URL
  // and the fake `fetch`.
  onTestFinished(() => {
    cleanup();
    meta.remove();
    fetch.mockRestore();
  });
  const members = createMembers('Ada', 'Bo Chen', 'Cy');
  // An empty list stays empty and means no permissions. Only a missing one gets these defaults.
  const boardPermissions = permissions ?? ['edit_board', 'archive_card', 'add_member_to_board'];
  // Dee Chen belongs to the workspace but to none of its boards. The spread at the end works by
  // kind: a `card` list in `records` replaces the whole list here, and the `card` option with it.
  const { wrapper, ...fakes } = await createStoreWrapper({
    user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
    space: [
      {
        id: 'studio',
        name: 'Studio',
        showCheckboxForCards: ShowCardCheckboxMode.Inside,
        currentUserBoards: { spring: {}, shop: {}, locked: {} },
        members: { ...members, ...createMembers('Dee Chen') },
      },
    ],
    board: [
      { id: 'spring', name: 'Spring', spaceId: 'studio', members, boardPermissions },
      { id: 'shop', name: 'Shop', spaceId: 'studio', members, boardPermissions: ['edit_board'] },
      { id: 'locked', name: 'Locked', spaceId: 'studio', members, boardPermissions: [] },
    ],
    section: [
      { id: 'todo', name: 'To do', boardId: 'spring', position: '4000' },
      { id: 'firing', name: 'Firing', boardId: 'spring', position: '8000' },
      { id: 'window', name: 'Window', boardId: 'shop' },
      { id: 'vault', name: 'Vault', boardId: 'locked' },
    ],
    card: [{ id: 'card', name: 'Glaze', sectionId: 'todo', ...card }],
    ...records,
  });
  // Must happen before rendering, so that the first render can already find the values.
  for (const [name, value] of Object.entries(stored ?? {})) fakes.desktop.stored.set(name, value);
  render(
    <MemoryRouter>
      <ModalRoot />
      <Path />
      {children}
    </MemoryRouter>,
    { wrapper },
  );
  // Reads the store anew on each call, so a test sees the card's current state rather than the one
  // at the start.
  return { ...fakes, fetch, getCard: () => fakes.sync.read().card.get('card') as CardRecord };
}

/** Opens the pane of the card "Glaze", which is in the section "To do" of "Spring". */
export async function renderCardPane(options: Options = {}) {
  const rendered = await renderWithBoard(<Pane mapProps={options.mapProps} />, options);
  await screen.findByRole('dialog');
  // The dialog is found while it is still opening, so this also waits until the classes of its
  // entry are gone.
  await waitFor(() =>
    expect(document.querySelector('.BackdropModal--preEnter, .BackdropModal--enter')).toBeNull(),
  );
  return rendered;
}

/**
 * Puts the current path into the page, where a test can read it after a navigation. It needs the
 * router around it.
 */
function Path() {
  return <p data-testid="path">{useLocation().pathname}</p>;
}

/**
 * Holds the state that the pane's surroundings would have. Closing only hides the modal, and
 * leaves the card in the store.
 */
function Pane({ mapProps = (props) => props }: { mapProps: Options['mapProps'] | undefined }) {
  const card = useSyncCardById('card');
  const [isOpen, setIsOpen] = useState(true);
  const [isActivityOpen, setIsActivityOpen] = useState(false);
  const close = () => setIsOpen(false);
  // Without a card in the store, the modal stays empty. `closeModal` comes after the spread, so
  // `mapProps` can't replace it.
  return (
    <BackdropModal isVisible={isOpen} onClose={close}>
      {card && (
        <CardEditPaneCardRecordConnector
          card={card}
          analyticsSource="board"
          selectedTaskActivityId={isActivityOpen}
          toggleCardActivityDrawer={() => setIsActivityOpen(!isActivityOpen)}
          deselectCard={close}
        >
          {(props) => <CardEditPane {...mapProps(props)} closeModal={close} />}
        </CardEditPaneCardRecordConnector>
      )}
    </BackdropModal>
  );
}
