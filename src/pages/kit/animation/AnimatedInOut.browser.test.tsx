/*
 * Checks in a real browser how `AnimatedInOut` moves through its phases: with CSS animations,
 * without any, when interrupted and in a hidden window. `Box` prints its current phase as text and
 * logs the callbacks in `phases`, so the tests read both. `setAnimation` adds the matching styles,
 * which are removed again after each test.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { createRef, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { afterEach, expect, test, vi } from 'vitest';
import { AnimatedInOut, type AnimatedInOutProps, type AnimatedInOutRenderArgument } from './AnimatedInOut';
import { useEndIfNotAnimated } from './useEndIfNotAnimated';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  document.head.querySelector('style[data-test]')?.remove();
});

function setAnimation(duration: string): void {
  const style = document.createElement('style');
  style.dataset.test = '';
  style.textContent = `
    @keyframes enter { from { opacity: 0 } }
    @keyframes leave { to { opacity: 0 } }
    .entering { animation: enter ${duration} }
    .leaving { animation: leave ${duration} }`;
  document.head.append(style);
}

/**
 * Shared by all tests in the file, so a test that checks it has to empty it first.
 */
const phases: string[] = [];

function Box(props: Omit<AnimatedInOutProps, 'render'>) {
  return (
    <AnimatedInOut
      {...props}
      onEnter={() => phases.push('entered')}
      onLeave={() => phases.push('left')}
      render={({ props, isPreEntering, isEntering, isLeaving }) => (
        <div {...props} className={(isEntering && 'entering') || (isLeaving && 'leaving') || ''}>
          {(isPreEntering && 'ready') || (isEntering && 'entering') || (isLeaving && 'leaving') || 'resting'}
          <i />
        </div>
      )}
    />
  );
}

test('enters and leaves when its own animation ends, ignoring the animations of descendants', async () => {
  phases.length = 0;
  // Far longer than a test runs, so a phase can end only because the test or the component ends
  // it.
  setAnimation('1000s');
  const { rerender, container } = render(<Box isVisible={false} />);
  expect(container.textContent).toBe('');

  rerender(<Box isVisible hasPreEntering />);
  // Found synchronously, before the frame that moves the phase on to `entering`.
  screen.getByText('ready');
  const box = await screen.findByText('entering');
  // Looks up the animation on each call, so the same helper finishes first the enter and later the
  // leave animation.
  const finish = () => box.getAnimations()[0]?.finish();
  // The event bubbles from the child to the box, where its target differs from the current target,
  // so the phase must go on.
  fireEvent.animationEnd(box.querySelector('i') as Element);
  screen.getByText('entering');
  finish();
  await screen.findByText('resting');

  rerender(<Box isVisible={false} />);
  screen.getByText('leaving');
  finish();
  await waitFor(() => expect(container.textContent).toBe(''));
  expect(phases).toEqual(['entered', 'left']);
});

test('content that is visible on mount does not animate in', () => {
  phases.length = 0;
  render(<Box isVisible />);
  screen.getByText('resting');
  // Content that is visible from the start begins in the idle phase, so there is no entering phase
  // whose end could call `onEnter`.
  expect(phases).toEqual([]);
});

test('reverses direction when isVisible changes during an animation', async () => {
  phases.length = 0;
  setAnimation('1s');
  const { rerender } = render(<Box isVisible={false} />);
  rerender(<Box isVisible />);
  rerender(<Box isVisible={false} />);
  screen.getByText('leaving');
  rerender(<Box isVisible />);
  screen.getByText('entering');
  // Each reversal ends the phase it interrupts: closing logs `entered` and reopening logs `left`.
  // The last entering phase is still running, so it adds nothing.
  expect(phases).toEqual(['entered', 'left']);
});

test('phases end while the window is hidden and renders no frames', async () => {
  setAnimation('1000s');
  const { rerender, container } = render(<Box isVisible={false} />);
  rerender(<Box isVisible />);
  screen.getByText('entering');

  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  await screen.findByText('resting');
  // This phase begins when the window is already hidden, and no further `visibilitychange` event
  // comes to end it.
  rerender(<Box isVisible={false} />);
  await waitFor(() => expect(container.textContent).toBe(''));
});

function UnanimatedBox({ phase }: { phase: AnimatedInOutRenderArgument }) {
  const box = useRef<HTMLDivElement>(null);
  // Without a CSS animation no `animationend` event arrives, so this hook has to end the phase.
  useEndIfNotAnimated(box, phase);
  return (
    <div {...phase.props} ref={box}>
      Box
    </div>
  );
}

function UnanimatedPopup({ ref }: { ref: Ref<(isVisible: boolean) => void> }) {
  const [isVisible, setIsVisible] = useState(false);
  // Exposes the state setter itself as the ref, so that the test can open and close the popup
  // without `rerender`, which wraps its work in `act`.
  useImperativeHandle(ref, () => setIsVisible);
  return <AnimatedInOut isVisible={isVisible} render={(phase) => <UnanimatedBox phase={phase} />} />;
}

test('content without an animation disappears when it closes before it has entered', async () => {
  const setIsVisible = createRef<(isVisible: boolean) => void>();
  const { container } = render(<UnanimatedPopup ref={setIsVisible} />);
  // Both updates commit synchronously with no frame between them, so the popup closes while it is
  // still entering.
  flushSync(() => setIsVisible.current?.(true));
  expect(container.textContent).toBe('Box');
  flushSync(() => setIsVisible.current?.(false));
  await waitFor(() => expect(container.textContent).toBe(''));
});
