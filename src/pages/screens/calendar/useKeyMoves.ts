import { useEffect, useState } from 'react';

/** In milliseconds. */
const PAUSE = 1000;

const isMoveKey = ({ key, altKey }: KeyboardEvent) =>
  key === 'Alt' || key === 'Shift' || (altKey && key.startsWith('Arrow'));

/**
 * Tells whether the user is moving an item step by step with the keyboard. That ends after a pause, or when they do
 * something else. Until then, no question may interrupt them. Call `onStep` for each step.
 */
export function useKeyMoves(): { isMoving: boolean; onStep: () => void } {
  const [lastStep, setLastStep] = useState<object | null>(null);
  useEffect(() => {
    if (!lastStep) return;
    const endAfter = (time: number) => setTimeout(() => setLastStep(null), time);
    let timer = endAfter(PAUSE);
    // Waits until a key has had its effect, which could take the focus from the question.
    const endSoon = () => {
      clearTimeout(timer);
      timer = endAfter(0);
    };
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    window.addEventListener('pointerdown', endSoon, options);
    window.addEventListener('keydown', (event) => !isMoveKey(event) && endSoon(), options);
    return () => {
      clearTimeout(timer);
      controller.abort();
    };
  }, [lastStep]);
  return { isMoving: lastStep !== null, onStep: () => setLastStep({}) };
}
