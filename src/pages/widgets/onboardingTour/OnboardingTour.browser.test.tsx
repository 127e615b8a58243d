/*
 * Runs the tour in a real browser with the kit's styles, since both tests depend on layout, focus
 * and actual input. Each renders a small component that sets the steps and opens the tour from an
 * effect, waits until the overlay is in place and then acts as a user. One covers a double click
 * between two steps, the other a step whose field can be used.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { render, screen, waitFor } from '@testing-library/react';
import { useEffect } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { OnboardingTour } from './OnboardingTour';
import { useOnboardingTour } from './OnboardingTourContext';

function NextButton() {
  const { setCurrentStep } = useOnboardingTour();
  return (
    <button type="button" onClick={() => setCurrentStep(1)}>
      Next
    </button>
  );
}

/**
 * The Archive button covers the whole window, so a click that gets past the tour lands on it. The
 * second step's selector matches nothing here, so after `Next` the tour has no target to show.
 */
function Page({ onArchive }: { onArchive: () => void }) {
  const { setSteps, setIsOpen } = useOnboardingTour();
  useEffect(() => {
    setSteps([
      { selector: 'h1', content: <NextButton /> },
      { selector: '#appearsLater', content: null },
    ]);
    setIsOpen(true);
  }, [setSteps, setIsOpen]);
  return (
    <>
      <h1>Board</h1>
      <button type="button" style={{ position: 'fixed', inset: 0 }} onClick={onArchive}>
        Archive
      </button>
    </>
  );
}

test('a double click on the button of a step does not reach the page before the next step is shown', async () => {
  const archive = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <OnboardingTour>
        <Page onArchive={archive} />
      </OnboardingTour>
    </I18nProvider>,
  );
  // The overlay is loaded lazily and focuses its button only once the popover is placed, so this
  // focus shows that the step is ready.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('Next')));
  await userEvent.dblClick(screen.getByText('Next'));
  expect(screen.queryByText('Next')).toBeNull();
  expect(archive).not.toHaveBeenCalled();
});

function TypingStep({ onEscape }: { onEscape: () => void }) {
  const { setSteps, setIsOpen } = useOnboardingTour();
  useEffect(() => {
    const action = (target: HTMLElement) => target.focus();
    setSteps([{ selector: 'input', stepInteraction: true, action, onEscape, content: <p>Add a task</p> }]);
    setIsOpen(true);
  }, [setSteps, setIsOpen, onEscape]);
  // Stopping the event keeps it from listeners that wait for it to bubble up. The tour has to
  // catch Escape in the capture phase, before the field does.
  return <input aria-label="Task" onKeyDown={(event) => event.stopPropagation()} />;
}

test('the whole field of a step can be used, and Escape leaves the tour and keeps the text', async () => {
  const leave = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <OnboardingTour>
        <TypingStep onEscape={leave} />
      </OnboardingTour>
    </I18nProvider>,
  );
  const overlay = (await screen.findByText('Add a task')).closest('.TourOverlay');
  const measure = (element?: Element | null) => element?.getBoundingClientRect().toJSON();
  // A target that can be used gets no padding, so the hole must match the field exactly.
  await waitFor(() =>
    expect(measure(overlay?.querySelector('.TourOverlay__hole'))).toEqual(
      measure(screen.getByLabelText('Task')),
    ),
  );
  // The field of a board closes when the page hears of a click beside it.
  const handleClick = vi.fn();
  // React handles the click at a container inside the document, so an event stopped there doesn't
  // get as far as this listener.
  document.addEventListener('click', handleClick);
  onTestFinished(() => document.removeEventListener('click', handleClick));
  document.querySelector<HTMLElement>('.TourOverlay__blocker')?.click();
  expect(handleClick).not.toHaveBeenCalled();
  // The test never focuses the field itself. The step's `action` has done so, and the keys go
  // there.
  await userEvent.keyboard('Draft{Escape}');
  await waitFor(() => expect(screen.queryByText('Add a task')).toBeNull());
  expect(leave).toHaveBeenCalledOnce();
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('Draft');
});
