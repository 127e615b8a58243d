/*
 * Measures in a real browser where toasts appear in relation to fields and dialogs. The components
 * under test set a toast from an effect and turn off `autoDismiss`, so that it can't disappear
 * during the measurements. Positions are polled, because a toast needs time to slide in or move.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { type CSSProperties, Fragment, useEffect, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { BackdropModal } from '../modals/BackdropModal';
import { Portal } from '../overlays/Portal';
import { briefNotification } from './briefNotification';
import { useMiniToastNotifications } from './MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from './MiniToastNotificationsProvider';

afterEach(cleanup);

function Field({ bottom }: { bottom: number }) {
  const toasts = useMiniToastNotifications();
  useEffect(() => toasts.set({ ...briefNotification('ERROR', 'Offline'), autoDismiss: false }), [toasts]);
  const style = { position: 'fixed', bottom, height: 40, anchorName: '--toast-floor' } as CSSProperties;
  return <input style={style} />;
}

// The numbers are the field's distance from the bottom and the height above which the toast must
// end. A field 40 pixels high at 10 reaches up to 10 + 40 = 50, so the floor is 50. A field at 400
// leaves room below it, so the floor is the edge of the window, 0.
test.each([
  ['above a field at the bottom of the window', Fragment, 10, 50],
  ['above a field at the bottom of a dialog', Portal, 10, 50],
  ['at the bottom if the field is higher up', Fragment, 400, 0],
])('a toast appears %s', async (_, Layer, bottom, floor) => {
  render(
    <MiniToastNotificationsProvider>
      <Layer>
        <Field bottom={bottom} />
      </Layer>
    </MiniToastNotificationsProvider>,
  );
  const toast = page.getByText('Offline');
  // The space between the floor and the lower edge of the toast. In a window 800 pixels high with
  // the floor at 50, a toast that ends at 740 has a gap of 10. A negative gap means that it covers
  // the field.
  const getGap = () => window.innerHeight - floor - toast.element().getBoundingClientRect().bottom;
  await expect.poll(getGap).toBeGreaterThanOrEqual(0);
  expect(getGap()).toBeLessThan(50);
});

/**
 * With a height of null the dialog is hidden, but the toast is still set, because the effect
 * belongs to this component and not to the dialog's content.
 */
function DialogPage({ height }: { height: string | null }) {
  const toasts = useMiniToastNotifications();
  useEffect(() => toasts.set({ ...briefNotification('ERROR', 'Offline'), autoDismiss: false }), [toasts]);
  return (
    <BackdropModal isVisible={height !== null}>
      <div style={{ display: 'grid', alignContent: 'end', inlineSize: 400, blockSize: height ?? undefined }}>
        <footer style={{ blockSize: 60 }}>Save</footer>
      </div>
    </BackdropModal>
  );
}

test('a toast moves above the buttons of a dialog that leaves no room below it', async () => {
  const renderPage = (height: string | null) => (
    <MiniToastNotificationsProvider>
      <DialogPage height={height} />
    </MiniToastNotificationsProvider>
  );
  // Measures anew on every call, so that polling can see the toast move.
  const read = (text: string) => page.getByText(text).element().getBoundingClientRect();
  const { rerender } = render(renderPage(null));
  await expect.element(page.getByText('Offline')).toBeVisible();
  const getSpaceBelow = () => window.innerHeight - read('Offline').bottom;
  await expect.poll(getSpaceBelow).toBeGreaterThan(0);
  expect(getSpaceBelow()).toBeLessThan(50);

  // The footer sits at the end of the dialog's content, so a difference of 0 or more means that
  // the toast ends above the buttons.
  rerender(renderPage('90vh'));
  await expect.poll(() => read('Save').top - read('Offline').bottom).toBeGreaterThanOrEqual(0);
  // A dialog of half the window's height leaves room again, and the toast has to return to the
  // bottom.
  rerender(renderPage('50vh'));
  await expect.poll(getSpaceBelow).toBeLessThan(50);
});

function DialogWithQuestion() {
  const toasts = useMiniToastNotifications();
  const [isVisible, setIsVisible] = useState(true);
  useEffect(() => {
    const question = briefNotification('ACTION', 'Unsaved changes');
    toasts.set({
      ...question,
      autoDismiss: false,
      actionsId: ['discard'],
      renderButton: () => 'Discard',
      // One click both removes the toast and closes the dialog, so the toast slides out while the
      // layout around it changes.
      onActionClick: () => setIsVisible(false),
    });
  }, [toasts]);
  return (
    <BackdropModal isVisible={isVisible}>
      <div style={{ inlineSize: 400, blockSize: '50vh' }}>Members</div>
    </BackdropModal>
  );
}

test('a toast whose button closes the dialog slides out from where it was', async () => {
  const style = { position: 'fixed', bottom: 10, height: 40, anchorName: '--toast-floor' } as CSSProperties;
  render(
    <MiniToastNotificationsProvider>
      <Portal>
        <input style={style} />
      </Portal>
      <DialogWithQuestion />
    </MiniToastNotificationsProvider>,
  );
  const toast = page.getByText('Unsaved changes').element();
  // The area is measured instead of the toast, because the toast itself moves inside it while
  // sliding out.
  const area = toast.closest('.MiniToastNotifications__area');
  const getBottom = () => area?.getBoundingClientRect().bottom;
  const bottom = getBottom();
  screen.getByText('Discard').click();
  // Compares the position in every frame until the toast is unmounted. A single check at the end
  // would miss a jump on the way.
  while (toast.isConnected) {
    expect(getBottom()).toBe(bottom);
    await new Promise(requestAnimationFrame);
  }
});
